/*
 * Checks which entries a query yields and in what order, with small made-up constellations but the
 * app's real settings list, so renaming a setting there can change what is expected here.
 */
import type { ConstellationCard, ConstellationDetail } from '@/core/constellationRecords';
import { searchEntries } from './searchEntries';
import { PHONE_SETTINGS } from './settingsPlaces';

/**
 * The casts fill in only what these searches need; a search that reads another field has to find
 * it here too.
 */
const card = (id: string, name: string) => ({ id, name }) as ConstellationCard;
const detail = (...names: string[]) =>
  ({ nebulas: names.map((name) => ({ id: name, name })) }) as ConstellationDetail;

const sources = {
  chats: [],
  friends: [],
  cards: [card('a', 'Kayaks'), card('b', 'Kale'), card('c', 'Other')],
  details: { a: detail('karate', 'judo'), c: detail('kazoo', 'kauri', 'kapok', 'kaftan') },
  places: PHONE_SETTINGS,
};

/**
 * Flattens entries to names, with labels in brackets, so one array shows both grouping and order.
 */
const found = (query: string) =>
  searchEntries(query, sources).map((entry) => {
    if (entry.kind === 'label') return `[${entry.text}]`;
    if (entry.kind === 'cx') return (entry.nebula ?? entry.card).name;
    return entry.kind === 'setting' ? entry.place.name : entry.match.kind;
  });

test('finds constellations before their nebulas, as they stand there, and no more than six', () => {
  // "Other" isn't hit itself, but its nebulas are. Two constellations and five nebulas match, so
  // "kaftan", the seventh, is cut.
  expect(found('ka')).toEqual(['[Constellations]', 'Kayaks', 'Kale', 'karate', 'kazoo', 'kauri', 'kapok']);
});

test('finds settings by their names, then by what else they are called', () => {
  expect(found('quiet')).toEqual(['[Settings]', 'Quiet hours']);
  // "Quiet hours" has no "no" in its name and is found by its other words, hence last.
  expect(found('no')).toEqual(['[Settings]', 'Notifications', 'Quiet hours']);
  expect(found('s')).toEqual(['[Settings]', 'Message sound', 'Privacy', 'Notifications', 'Quiet hours']);
});
