/*
 * Lets the owner delete a constellation after typing its name, and tells others that they can't.
 * The button opens when the text matches; the request carries that text, and its outcome is told
 * in a notice. After success the constellation is dropped from what the app holds.
 */
import { useState } from 'react';
import { cx } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { doSurely } from '@/core/lostAnswers';
import { cxSay } from '@/core/stores/constellations';
import { leftConstellation } from '@/core/stores/leaving';
import { Text } from '@/ui/controls';
import { NightButton } from '@/ui/night/NightButton';
import { NightField } from '@/ui/night/NightField';
import { useBusy } from '@/ui/useBusy';
import { SettingsOf, SettingsScreen } from './kit/SettingsScreen';

const TITLE = 'Delete constellation';

/**
 * The key ties the typed text to one constellation: with another id the form starts empty.
 */
export const DeleteScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => (
      <SettingsScreen title={TITLE}>
        {c.me.owner ? (
          <Confirm key={c.id} c={c} />
        ) : (
          <Text size={15} tone="muted">
            Only the Owner can delete {c.name}.
          </Text>
        )}
      </SettingsScreen>
    )}
  </SettingsOf>
);

function Confirm({ c: { id, name } }: { c: ConstellationDetail }) {
  const [typed, setTyped] = useState('');
  const { busy, run } = useBusy();

  const remove = () =>
    run(async () => {
      // The typed name goes along with the id, trimmed just as for the button's check.
      const result = await doSurely(() => cx.remove(id, typed.trim()));
      // After a failure nothing is dropped and the text stays, so it can be tried again.
      if (!result.ok) return cxSay(result.message);
      // Id and name were taken from the props beforehand, so the notice can still name what is
      // gone.
      leftConstellation(id);
      haptic.success();
      cxSay(`${name} was deleted.`);
    });

  // Spaces around the text don't count but case does: for Yard, " Yard " passes and "yard"
  // doesn't. Correction and capitals are off, so that the keyboard doesn't alter an exact name.
  return (
    <>
      <Text size={15} tone="ink2" style={{ lineHeight: 22 }}>
        Deleting{' '}
        <Text size={15} weight="bold">
          {name}
        </Text>{' '}
        removes every nebula and all their messages and files, for everyone. It can't be undone. If you just
        want to step back, transfer ownership from Members instead.
      </Text>
      <NightField
        label={`Type ${name} to confirm`}
        value={typed}
        onChangeText={setTyped}
        autoCorrect={false}
        autoCapitalize="none"
      />
      <NightButton
        kind="danger"
        height={50}
        label={TITLE}
        busy={busy}
        disabled={typed.trim() !== name}
        onPress={remove}
      />
    </>
  );
}
