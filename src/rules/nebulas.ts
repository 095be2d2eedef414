import { NEBULA_NAME_MAX } from './constellations';
import { foldSpace, inSentence, wordsOf } from './text';

type Named = { displayName: string; username: string };

/** "Ann, Ben and 3 others": the people to name, out of `total`. */
export function whoLine(people: Named[], total = people.length) {
  const names = people.map(({ displayName, username }) => inSentence(wordsOf(displayName)[0] ?? username));
  const extra = total - names.length;
  const last = extra > 0 ? `${extra} ${extra === 1 ? 'other' : 'others'}` : names.pop();
  return names.length > 0 ? `${names.join(', ')} and ${last}` : (last ?? '');
}

/** "Ann, Ben and 3 others in Campfire". */
export const voiceLine = (people: Named[], nebulaName: string, total = people.length) =>
  `${whoLine(people, total)} in ${inSentence(nebulaName)}`;

export const nebulaLabel = ({ name, kind }: { name: string; kind: string }) =>
  kind === 'voice' ? name : `#${name}`;

const INVISIBLE = /[\p{Cc}\u00ad\u061c\u180e\u200b-\u200f\u202a-\u202e\u2060-\u2069\ufeff]/gu;

/** The name as a nebula carries it, or null where nothing is left or it's too long. Only voice names keep capitals and spaces. */
export function cleanNebulaName(name: string, kind: 'text' | 'voice' | 'forum') {
  const visible = foldSpace(name.normalize('NFKC').replace(INVISIBLE, ''));
  const clean =
    kind === 'voice'
      ? visible
      : visible
          .toLowerCase()
          .replace(/ /g, '-')
          .replace(/[^\p{L}\p{N}_-]/gu, '')
          .replace(/-{2,}/g, '-')
          .replace(/^-|-$/g, '');
  return clean && [...clean].length <= NEBULA_NAME_MAX ? clean : null;
}
