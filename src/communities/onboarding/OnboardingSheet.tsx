import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isShown, useCall } from '@/calls/engine/useCall';
import { UnderStrip } from '@/calls/UnderStrip';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { accentOf } from '@/rules';
import { Layer } from '@/ui/layers';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { useSlide } from '@/ui/night/sheetMotion';
import { useSettled } from '@/ui/Settled';
import { ThemeOverride } from '@/ui/theme';
import { useBusy } from '@/ui/useBusy';
import { AllSet } from './AllSet';
import { type Answered, isAnswered, sendAnswers, settleQuestions } from './onboarding';
import { QuestionPage } from './QuestionPage';

type Props = { c: ConstellationDetail; asks: boolean };

/** One question after the other, over the whole window, and then what the answers have opened. */
export function OnboardingSheet({ c, asks }: Props) {
  const [step, setStep] = useState(0);
  const [picks, setPicks] = useState(() => c.me.onboarding?.answers ?? {});
  const [answered, setAnswered] = useState<Answered>();
  const [isOver, setOver] = useState(false);
  const { busy, run } = useBusy();
  const settled = useSettled(answered ? 'all set' : step);
  const isInCall = useCall(isShown);
  // News of my answers may come before the answer to them.
  const visible = answered ? !isOver : asks || busy;
  const { shown, closed } = useSlide(visible);
  const fading = useAnimatedStyle(() => ({ opacity: 1 - closed.get() }));
  if (!shown) return null;

  // Its owners may take a question away meanwhile.
  const questions = c.onboarding?.questions ?? [];
  const at = Math.min(step, questions.length - 1);
  const question = questions[at];
  const isLast = at === questions.length - 1;
  const mustPick = !!question && !isAnswered(question, picks[question.id] ?? []);

  async function goOn() {
    if (!isLast) {
      haptic.select();
      return setStep(at + 1);
    }
    const taken = await run(() => sendAnswers(c.id, picks));
    if (!taken) return;
    setAnswered(taken);
    settleQuestions(c.id);
  }

  function leave() {
    setOver(true);
    answered?.keep();
  }

  function goBack() {
    if (busy) return;
    if (answered) leave();
    else if (at > 0) setStep(at - 1);
    else settleQuestions(c.id);
  }

  const label = `Questions from ${c.name}`;
  return (
    <Layer level="welcome" modal={visible} label={label} onBack={visible ? goBack : undefined}>
      <ThemeOverride mode="night">
        <Animated.View
          role="dialog"
          aria-modal
          accessibilityLabel={label}
          pointerEvents={visible ? 'auto' : 'none'}
          style={[styles.window, fading]}
        >
          <UnderStrip when={isInCall}>
            <Page>
              <ScrollView
                key={answered ? 'all set' : question?.id}
                style={styles.column}
                contentContainerStyle={styles.page}
              >
                {answered ? (
                  <AllSet c={answered.detail} answers={picks} />
                ) : (
                  question && (
                    <QuestionPage
                      question={question}
                      number={at + 1}
                      count={questions.length}
                      picked={picks[question.id] ?? []}
                      onPick={(picked) => setPicks({ ...picks, [question.id]: picked })}
                    />
                  )
                )}
              </ScrollView>
              <View pointerEvents={settled ? 'auto' : 'none'} style={[styles.column, styles.buttons]}>
                {!answered && at > 0 && (
                  <NightButton kind="outline" height={50} label="Back" disabled={busy} onPress={goBack} />
                )}
                <NightButton
                  accent={answered && accentOf(c)}
                  kind={mustPick || busy ? 'quiet' : 'amber'}
                  height={50}
                  label={answered ? `Open ${c.name}` : busy ? 'One moment…' : isLast ? 'Finish' : 'Next'}
                  disabled={!answered && (mustPick || busy)}
                  onPress={answered ? leave : goOn}
                  style={styles.main}
                />
              </View>
            </Page>
          </UnderStrip>
        </Animated.View>
      </ThemeOverride>
    </Layer>
  );
}

function Page({ children }: { children: ReactNode }) {
  const { top, bottom } = useSafeAreaInsets();
  return <View style={[styles.inner, { paddingTop: top + 16, paddingBottom: bottom + 16 }]}>{children}</View>;
}

const styles = StyleSheet.create({
  window: { ...StyleSheet.absoluteFill, backgroundColor: N.bg },
  inner: { flex: 1, paddingHorizontal: 20, alignItems: 'center' },
  column: { width: '100%', maxWidth: 560 },
  page: { gap: 14, paddingBottom: 20 },
  buttons: { flexDirection: 'row', gap: 10, paddingTop: 12 },
  main: { flex: 1 },
});
