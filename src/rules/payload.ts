/*
 * Turns unknown values into ones of a known type and size, with a fallback instead of an error.
 */
import { cutText, isObject } from './text';

/** What arrived, as a record; anything else counts as an empty one. */
export const recordOf = (value: unknown) => (isObject(value) ? value : {});

export const isId = (value: unknown): value is string =>
  typeof value === 'string' && value.length >= 1 && value.length <= 64;

export const idOrNull = (value: unknown) => (isId(value) ? value : null);

/**
 * Bad entries go before the cut, so they don't use up places.
 */
export const idsOf = (value: unknown, max = 300) =>
  Array.isArray(value) ? value.filter(isId).slice(0, max) : [];

export const textOf = (value: unknown, max: number) => (typeof value === 'string' ? cutText(value, max) : '');

export const textOrNull = (value: unknown, max: number) =>
  typeof value === 'string' ? cutText(value, max) : null;

/**
 * NaN fails the comparison and gives 0, as negative numbers do.
 */
export const countOf = (value: unknown) => (typeof value === 'number' && value >= 0 ? Math.floor(value) : 0);
