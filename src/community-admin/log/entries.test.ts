/*
 * Checks how log entries are sorted into kinds and told as sentences, by a table of actions and
 * what should come of them. `told` fills in an entry, runs both functions on it and joins the
 * parts in the order in which the row draws them.
 */
import type { ModerationEntry } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { person } from '../../../test/records';
import { moderationKind, moderationParts } from './entries';

/**
 * The one who reads the log: `told` passes this id as `myId`, so this person comes out as "You" or
 * "you".
 */
const me = person('me', 'Maya Lindqvist');
/**
 * The name is blank, so the sentences below expect the username in its place.
 */
const sam = { ...person('sam', ' '), username: 'sam' };

const told = (action: string, about: Partial<ModerationEntry> = {}) => {
  const entry = { id: '1', action, actor: me, target: null, createdAt: '2030-01-01T00:00:00Z', ...about };
  const { actor, verb, target, extra, detail } = moderationParts(entry, 'me', firstNameOf);
  return [moderationKind(entry), `${actor} ${verb}${target ? ` ${target}` : ''}${extra}`, detail];
};

// Besides known actions, the rows hold a length without a name, `9y`, which is shown as it is, and
// actions without a verb, which are read from their own name.
test.each<[...Parameters<typeof told>, string, string, string?]>([
  ['joined', { actor: sam, target: sam }, 'members', 'sam joined'],
  ['timed_out', { target: sam, details: { length: '1h' } }, 'members', 'You timed out sam for 1 hour'],
  ['timed_out', { target: me, details: { length: '9y' } }, 'members', 'You timed out you for 9y'],
  [
    'message_deleted',
    { target: sam, details: { nebula: 'garden', excerpt: 'Seeds!', reason: 'Spam', name: 'x' } },
    'messages',
    'You deleted a message by sam in #garden',
    '“Seeds!” · reason: Spam',
  ],
  [
    'voice_muted',
    { target: sam, details: { nebula: 'Steps' } },
    'members',
    'You muted in voice sam in Steps',
  ],
  ['role_created', { details: { name: 'Owl' } }, 'roles', 'You created a role “Owl”'],
  ['roles_changed', { target: sam, details: { name: 'Owl' } }, 'roles', 'You changed the roles of sam'],
  ['left', { actor: null, details: { reason: 'account_removed' } }, 'members', 'Quivel left'],
  ['role_sung_to', { details: { name: 'Owl' } }, 'roles', 'You role sung to “Owl”'],
  ['voice_painted', { details: { nebula: 'Steps' } }, 'other', 'You voice painted in Steps'],
  ['constructor', {}, 'other', 'You constructor'],
])('%s %j', (action, about, kind, sentence, detail = undefined) => {
  // A row without a fifth column expects no detail, which is null and not undefined.
  expect(told(action, about)).toEqual([kind, sentence, detail ?? null]);
});
