/*
 * Holds the two tabs in which a member changes their answers and the optional nebulas they see.
 * Both tabs get the same busy flag and the same write function, so a change started in one also
 * holds back the other.
 */
import { useState } from 'react';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { runDetail } from '@/core/stores/runDetail';
import { Card } from '@/ui/night/Card';
import { Segmented } from '@/ui/night/Segmented';
import { useBusy } from '@/ui/useBusy';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { Answers } from './Answers';
import { Browse } from './Browse';

const TITLE = 'Your answers & nebulas';

/**
 * The const assertion keeps the ids as literal types, from which the type of the tab state is
 * taken.
 */
const TABS = [
  { id: 'answers', name: 'Your answers' },
  { id: 'browse', name: 'Browse nebulas' },
] as const;

/** What a member told a constellation of themselves, and which of its nebulas they want to see. */
export const AnswersScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => (
      <SettingsScreen title={TITLE}>
        <Tabs key={c.id} c={c} />
      </SettingsScreen>
    )}
  </SettingsOf>
);

/** One change of my place at a time. True when it was made. */
export type Write = (call: () => Parameters<typeof runDetail>[0]) => Promise<boolean>;

export type TabProps = { c: ConstellationDetail; busy: boolean; write: Write };

function Tabs({ c }: { c: ConstellationDetail }) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('answers');
  const { busy, run } = useBusy();
  const write: Write = async (call) => {
    // When another change is still running, run gives no result, and that counts as not made.
    const isMade = (await run(() => runDetail(call()))) ?? false;
    if (isMade) haptic.success();
    return isMade;
  };
  // Switching tabs unmounts the other one, so its local state, such as unsaved picks, is lost.
  const Tab = tab === 'answers' ? Answers : Browse;
  return (
    <>
      <Card>
        <Segmented label="Show" options={TABS} value={tab} onChange={setTab} />
      </Card>
      <Tab c={c} busy={busy} write={write} />
    </>
  );
}
