/*
 * Leads through the steps of a welcome and sends the answers at the end. The steps are worked out
 * anew from the constellation on each render, while place, agreement and picks are kept here and
 * handed down. Going on moves the place until the last step, where the request is made; success
 * marks the welcome as done, which hides the sheet through its visible prop, and failure shows its
 * message under the step.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { roleIdsOf } from '@/core/roles';
import { NightButton } from '@/ui/night/NightButton';
import { NightModal } from '@/ui/night/NightModal';
import { useSettled } from '@/ui/Settled';
import { useBusy } from '@/ui/useBusy';
import { SheetError } from '../joining/SheetError';
import { AboutStep } from './AboutStep';
import { RolesStep } from './RolesStep';
import { RulesStep } from './RulesStep';
import { StepTitle } from './StepTitle';
import { WelcomeHead } from './WelcomeHead';
import { dismissWelcome, finishWelcome, nameIn, rolesToPick, stepsOf } from './welcome';

type Props = { c: ConstellationDetail; meId: string; visible: boolean };

/** Who they are, how they live together, and what I play. */
export function WelcomeSheet({ c, meId, visible }: Props) {
  const [at, setAt] = useState(0);
  const [agreed, setAgreed] = useState(false);
  const [picks, setPicks] = useState(() => {
    const choices = rolesToPick(c).map(({ id }) => id);
    return roleIdsOf(c, meId).filter((id) => choices.includes(id));
  });
  const [error, setError] = useState<string | null>(null);
  const { busy, run } = useBusy();
  // While this is false, the footer lets no touch through, neither to Back nor to the main button.
  const settled = useSettled(at);

  // Its owners may take a step away meanwhile.
  const steps = stepsOf(c);
  // At 2 of three steps, losing one gives index 1. Back counts from index, so it leads to 0, where
  // at - 1 would stay on 1. There is at least the step "about", so index is never below 0.
  const index = Math.min(at, steps.length - 1);
  const step = steps[index];
  const isLast = index === steps.length - 1;
  // Where there are no rules, nothing blocks, and agreed is sent as false.
  const mustAgree = step === 'rules' && !agreed;

  const title =
    step === 'rules'
      ? 'House rules'
      : step === 'roles'
        ? 'What do you play?'
        : `Welcome to ${c.name}, ${nameIn(c, meId)}!`;

  async function goOn() {
    if (!isLast) {
      haptic.select();
      return setAt(index + 1);
    }
    // Clears the last message first, so that it doesn't stand there during another try.
    setError(null);
    setError(await run(() => finishWelcome(c.id, agreed, picks)));
  }

  // Rules are asked about before isLast, so a last step with rules reads "Continue", though it
  // sends.
  const label = busy
    ? 'One moment…'
    : step === 'rules'
      ? mustAgree
        ? 'Agree to continue'
        : 'Continue'
      : isLast
        ? 'Open'
        : 'Next';
  // Closing only notes it in memory and tells the server nothing, so the welcome can come again
  // after a restart.
  return (
    <NightModal
      level="welcome"
      fit
      visible={visible}
      top={80}
      padded={false}
      accessibilityLabel={`Welcome to ${c.name}`}
      onClose={() => dismissWelcome(c.id)}
      footer={
        <View pointerEvents={settled ? 'auto' : 'none'} style={styles.foot}>
          <View aria-hidden={index === 0} style={index === 0 && styles.unseen}>
            <NightButton
              kind="plain"
              label="Back"
              height={48}
              disabled={index === 0 || busy}
              onPress={() => setAt(index - 1)}
            />
          </View>
          <NightButton
            kind={mustAgree || busy ? 'quiet' : 'amber'}
            label={label}
            height={48}
            disabled={mustAgree || busy}
            onPress={goOn}
            style={styles.main}
          />
        </View>
      }
    >
      <ScrollView>
        <WelcomeHead c={c} step={index + 1} steps={steps.length} />
        <View style={styles.body}>
          <StepTitle text={title} />
          {step === 'about' && <AboutStep c={c} />}
          {step === 'rules' && <RulesStep c={c} agreed={agreed} onAgree={setAgreed} />}
          {step === 'roles' && <RolesStep c={c} picks={picks} onPick={setPicks} />}
          <SheetError text={error} />
        </View>
      </ScrollView>
    </NightModal>
  );
}

/**
 * Back is unseen on the first step but keeps its room, so that the main button doesn't jump. The
 * body's top padding of 40 clears the icon that hangs 24 into it.
 */
const styles = StyleSheet.create({
  body: { paddingHorizontal: 20, paddingTop: 40, paddingBottom: 20, gap: 12 },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  unseen: { opacity: 0 },
  main: { flexShrink: 1, minWidth: 140 },
});
