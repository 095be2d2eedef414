/*
 * Decides what a press on a listed constellation does: enter it, join it, open the sheet for a
 * request, or take a request back. The screen draws `sheet` and gives the words for a sent
 * request.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { cxSay } from '@/core/stores/constellations';
import { openConstellation } from '@/navigation';
import { confirm } from '@/ui/overlays';
import { useIsThere } from '@/ui/useIsThere';
import { AskToJoinSheet } from './AskToJoinSheet';
import { join, takeBackRequest } from './join';

export function enter(cid: string) {
  haptic.select();
  openConstellation(cid);
}

/**
 * What the buttons of listed constellations do on a screen, which draws `sheet`. `sent` tells that a request is on its
 * way.
 */
export function useWaysIn(sent: (name: string) => string) {
  const [asking, setAsking] = useState<DirectoryEntry | null>(null);
  // A function, so that it is asked after the join has been answered and not when the button was
  // pressed.
  const isInFront = useInFront();

  /** Nobody is led away from where they have gone meanwhile. */
  async function joinNow({ id, name }: Pick<DirectoryEntry, 'id' | 'name'>) {
    const outcome = await join(id);
    // An entry that looked open may need approval by now, so this outcome can come without the
    // sheet.
    if (outcome === 'requested') cxSay(sent(name));
    if (outcome === 'joined' && isInFront()) enter(id);
  }

  // The order counts: membership goes before visibility, and a request matters only where approval
  // is needed.
  async function press(entry: DirectoryEntry) {
    if (entry.joined) return enter(entry.id);
    if (entry.visibility !== 'approval') return joinNow(entry);
    if (!entry.requested) return setAsking(entry);
    const agreed = await confirm({
      title: 'Take back your request?',
      message: `You asked to join ${entry.name}.`,
      confirmLabel: 'Take it back',
      cancelLabel: 'Cancel',
    });
    if (agreed) await takeBackRequest(entry);
  }

  // `asking` still holds the entry of this render after the sheet is closed.
  function asked(joined: boolean) {
    if (!asking) return;
    setAsking(null);
    if (joined) enter(asking.id);
    else cxSay(sent(asking.name));
  }

  const sheet = asking && <AskToJoinSheet entry={asking} onClose={() => setAsking(null)} onSent={asked} />;
  return { press, joinNow, sheet };
}

function useInFront() {
  const navigation = useNavigation();
  const isThere = useIsThere();
  return () => isThere() && navigation.isFocused();
}
