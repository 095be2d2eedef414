/*
 * Marks mentions of everyone and of roles within plain text. useMentionedGroups takes from the
 * message which groups were reached and finds their roles in the store; groupRun cuts the text by
 * them and hands what remains to plainRun, which marks people and links.
 */
import { Text } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import type { Role } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { roleColor } from '@/core/roles';
import { useCx } from '@/core/stores/constellations';
import { splitGroupMentions } from '@/rules';
import { N } from '@/ui/night/palette';
import { font } from '@/ui/theme';
import { plainRun } from '../plainRun';
import { useSurroundings } from '../surroundings';

type Groups = { all: boolean; roles: readonly Role[] };

const NONE: Role[] = [];

/** Whom a message reached besides single people. That is for the server to say, whatever the text names. */
export function useMentionedGroups({ mentionEveryone, mentionRoles }: Message): Groups {
  const { constellationId = '' } = useSurroundings();
  // The filter builds a new array on each run; useShallow compares the items, so the caller is
  // drawn again only when a matching role changes.
  const roles = useCx(
    useShallow(({ details }) =>
      mentionRoles?.length
        ? (details[constellationId]?.roles.filter(({ id }) => mentionRoles.includes(id)) ?? NONE)
        : NONE,
    ),
  );
  return { all: !!mentionEveryone, roles };
}

/** A run of text without markup, with these groups marked, too. */
export function groupRun<P extends { username: string }>(
  text: string,
  prefix: string,
  { all, roles }: Groups,
  options: Parameters<typeof plainRun<P>>[2],
) {
  if (!all && roles.length === 0) return plainRun(text, prefix, options);
  return splitGroupMentions(text, roles).map((piece, at) => {
    // Pieces get "#" and plainRun adds "@" to the prefix, so nested keys such as "p#1@0" don't
    // collide.
    const key = `${prefix}#${at}`;
    const role = piece.kind === 'role' && roles.find(({ id }) => id === piece.roleId);
    const color = role ? roleColor(role) : all && piece.kind !== 'text' && N.amber;
    if (!color) return plainRun(piece.text, key, options);
    return (
      <Text key={key} style={{ fontFamily: font.bodyBold, color }}>
        {piece.text}
      </Text>
    );
  });
}
