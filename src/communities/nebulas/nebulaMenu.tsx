/*
 * Builds the menu of a held nebula from the state at that moment and runs what is chosen. Marking
 * as read and pinning are done right here, while muting and the level of notifications both lead
 * to the nebula's sheet. The labels are fixed on opening; later changes in the stores can only
 * close the menu, when the nebula is gone.
 */
import type { ReactNode } from 'react';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { whileSignedIn } from '@/core/late';
import { isQuiet, mutedUntilText } from '@/core/nebulaSections';
import { cxSay, useCx } from '@/core/stores/constellations';
import { endHold } from '@/core/stores/markChatRead';
import { PINNED_NEBULAS_MAX } from '@/rules/constellations';
import { Icon } from '@/ui/Icon';
import type { MenuAnchor } from '@/ui/night/contextMenu';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { markNebulaRead } from './markNebulaRead';
import { NOTIFY_WORDS, pinNebula } from './nebulaSettings';
import { openNebulaSheet } from './nebulaSheet';
import { runMenuWhile } from './runMenuWhile';

/** What can be done with a nebula that is held. */
export async function nebulaMenu(
  detail: Pick<ConstellationDetail, 'id'>,
  nebula: Nebula,
  anchor: MenuAnchor,
  preview: ReactNode,
) {
  haptic.medium();
  const { pins } = useCx.getState();
  const isPinned = pins.some((pin) => pin.nebula.id === nebula.id);
  // An end counts only while the nebula is quiet. Otherwise the item reads "Mute", even if
  // `mutedUntil` still holds something.
  const until = isQuiet(nebula) ? nebula.mutedUntil : null;
  // Looks in the store and not at the `nebula` passed in, which is a copy and would never go away.
  // A constellation that is gone counts as gone too.
  const isThere = () =>
    useCx.getState().details[detail.id]?.nebulas.some(({ id }) => id === nebula.id) ?? false;
  const openSheet = () => openNebulaSheet(detail.id, nebula.id);
  await runMenuWhile(isThere, anchor, preview, [
    {
      key: 'read',
      label: 'Mark as read',
      icon: <Glyph name="markRead" />,
      disabled: nebula.unreadCount + nebula.mentionCount === 0,
      run: async () => {
        // Has to come first: while a chat is held unread, `markNebulaRead` answers true at once
        // and marks nothing.
        endHold(nebula.conversationId);
        // A function and not a promise, so the second try sends a new request. Marking as read
        // twice does no harm.
        const read = () => whileSignedIn(markNebulaRead(detail.id, nebula));
        // Perhaps only the answer was lost.
        if ((await read()) || (await read())) return;
        cxSay(`Couldn't mark #${nebula.name} as read.`);
      },
    },
    {
      key: 'mute',
      label: until ? 'Muted' : 'Mute',
      icon: <Icon name="bellOff" size={18} color={N.ink} />,
      detail: until ? mutedUntilText(until) : '1 h · 8 h · 24 h · Until on',
      chevron: true,
      run: openSheet,
    },
    {
      key: 'notify',
      label: 'Notify me about',
      icon: <Icon name="bell" size={18} color={N.ink} />,
      detail: nebula.notify ? NOTIFY_WORDS[nebula.notify] : 'Default',
      chevron: true,
      run: openSheet,
    },
    isPinned
      ? {
          key: 'unpin',
          label: 'Unpin from Quivel dock',
          icon: <Icon name="unpin" size={18} color={N.amber} />,
          // `pinNebula` tells the user how it went, so nothing is left to say here.
          run: () => pinNebula(detail, nebula, false),
        }
      : {
          key: 'pin',
          label: 'Pin to Quivel dock',
          icon: <Icon name="pin" size={18} color={N.amber} />,
          detail: `${pins.length} of ${PINNED_NEBULAS_MAX}`,
          disabled: pins.length >= PINNED_NEBULAS_MAX,
          run: () => pinNebula(detail, nebula, true),
        },
  ]);
}
