/*
 * Turns a query into one flat list of rows: chats first, then constellations and nebulas, then
 * settings. searchEntries scores names with matchScore, cuts the last two groups to a maximum and
 * has `section` put a label above each of them that isn't empty. entryKey then gives a row of that
 * list a string to tell it by.
 */
import type { ConstellationCard, ConstellationDetail, Nebula } from '@/core/constellationRecords';
import type { Conversation, Person } from '@/core/records';
import { type ChatMatch, findChats, matchScore } from '@/rules/search';
import type { SettingsPlace } from './settingsPlaces';

export type ChatResult = ChatMatch<Conversation, Person>;

export type SearchEntry =
  | { kind: 'label'; text: string }
  | { kind: 'chat'; match: ChatResult }
  | { kind: 'cx'; card: ConstellationCard; nebula: Nebula | null }
  | { kind: 'setting'; place: SettingsPlace };

type Sources = {
  chats: readonly Conversation[];
  friends: readonly Person[];
  cards: readonly ConstellationCard[];
  /** Only the nebulas of constellations that were loaded can be found. */
  details: Record<string, ConstellationDetail>;
  places: readonly SettingsPlace[];
};

/**
 * Shared by both kinds, constellations first: with 4 matching constellations and 5 matching
 * nebulas, all 4 and the first 2 nebulas are left.
 */
const CX_MAX = 6;
const SETTINGS_MAX = 4;

export function searchEntries(
  query: string,
  { chats, friends, cards, details, places }: Sources,
): SearchEntry[] {
  // Only whether the score is above 0 counts here, so matches keep the order of `cards` and aren't
  // ranked.
  const hits = (name: string) => matchScore(query, name) > 0;
  const constellations = cards.filter(({ name }) => hits(name)).map((card) => ({ card, nebula: null }));
  const nebulas = cards.flatMap((card) =>
    (details[card.id]?.nebulas ?? []).filter(({ name }) => hits(name)).map((nebula) => ({ card, nebula })),
  );
  // Best score first, so that the cut to SETTINGS_MAX drops the weakest. Equal scores keep the
  // order of `places`, as the sort is stable.
  const settings = places
    .map((place) => ({ place, score: matchScore(query, place.name, place.keywords) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score);
  return [
    ...findChats(query, chats, friends).map((match) => ({ kind: 'chat' as const, match })),
    ...section(
      'Constellations',
      [...constellations, ...nebulas].slice(0, CX_MAX).map((found) => ({ kind: 'cx', ...found })),
    ),
    ...section(
      'Settings',
      settings.slice(0, SETTINGS_MAX).map(({ place }) => ({ kind: 'setting', place })),
    ),
  ];
}

const section = (text: string, entries: SearchEntry[]): SearchEntry[] =>
  entries.length > 0 ? [{ kind: 'label', text }, ...entries] : [];

export function entryKey(entry: SearchEntry): string {
  switch (entry.kind) {
    case 'label':
      return `label ${entry.text}`;
    case 'chat':
      return entry.match.kind === 'person' ? entry.match.user.id : entry.match.conversation.id;
    case 'cx':
      // The nebula's id has to come first: its entry carries the card too, and two nebulas of one
      // constellation would otherwise share a key.
      return entry.nebula?.id ?? entry.card.id;
    case 'setting':
      return `setting ${entry.place.id}`;
  }
}
