/*
 * Shows one welcome step at a time between a row with the progress and a footer with Back and
 * Next. The parent owns the step number and gets each change through `onStep`; this component owns
 * what the steps have typed and begun. The last press on Next leads to a closing message, which
 * calls `onFinish` by itself after a moment, as "Skip for now" does at once.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { api } from '@/core/api';
import { untold } from '@/core/patience';
import type { SessionUser } from '@/core/records';
import { refreshStatus } from '@/core/stores/refresh';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Button, Text, TextButton } from '@/ui/controls';
import { RiseIn } from '@/ui/motion';
import { Reachable } from '@/ui/Reachable';
import { useTheme } from '@/ui/theme';
import { AllSet } from './AllSet';
import { FriendsStep, useFindFriends } from './FriendsStep';
import { LooksStep } from './LooksStep';
import { PhotoStep, useProfilePhoto } from './PhotoStep';
import { WELCOMED } from './steps';

/**
 * The last step with something to do; `WELCOMED`, one higher, only shows the message. A further
 * step needs both numbers raised, a dot in `Progress` and a branch in the flow.
 */
const LAST_STEP = 3;

type Props = { user: SessionUser; step: number; onStep: (step: number) => void; onFinish: () => void };

/** What was typed and begun in a step is held here, so that it is still there after going back. */
export function WelcomeFlow({ user, step, onStep, onFinish }: Props) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  // Also decides the footer's padding. With the keyboard open, `AboveKeyboard` already leaves room
  // for the bottom inset, so the footer drops it: for an inset of 34 it pads by 50 without the
  // keyboard and by 16 with it.
  const isWriting = useKeyboardHeight() > 0;
  const [status, setStatus] = useState('');
  const photo = useProfilePhoto();
  const friends = useFindFriends();
  const isDone = step === WELCOMED;
  // On a small phone, "Add friend" needs its room.
  const hasFooter = !isDone && !(isWriting && step === LAST_STEP);

  // Serves the Next button and the return key of the status field. A status is sent only on
  // leaving the first step and only if it isn't blank; the step changes without waiting for the
  // answer. Skipping doesn't pass through here, so a typed status is then not sent.
  function next() {
    const statusText = status.trim();
    if (step === 1 && statusText) untold(() => api.setMyStatus({ statusText })).then(refreshStatus);
    // From step 3 this gives 4, which is `WELCOMED`, and it never goes beyond.
    onStep(Math.min(step + 1, WELCOMED));
  }

  // The key on `Reachable` mounts the inside anew for each step, so it begins scrolled to the top
  // and rises in again. The state above has no such key and stays. In step 1 Back is unseen and
  // disabled but keeps its place, which holds Next at the far side.
  return (
    <Animated.View
      entering={FadeIn.duration(200)}
      exiting={FadeOut.duration(160)}
      style={[styles.fill, { backgroundColor: c.bg }]}
    >
      <AboveKeyboard style={styles.fill}>
        <View style={[styles.column, styles.top, { paddingTop: insets.top + 8 }]}>
          <Progress step={step} />
          {!isDone && <TextButton label="Skip for now" tone="muted" onPress={onFinish} />}
        </View>
        <Reachable key={step} when style={styles.fill}>
          <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.scroll}>
            <RiseIn style={[styles.column, styles.content]}>
              {step === 1 && (
                <PhotoStep user={user} photo={photo} status={status} onStatus={setStatus} onNext={next} />
              )}
              {step === 2 && <LooksStep />}
              {step === 3 && <FriendsStep friends={friends} />}
              {isDone && <AllSet onOver={onFinish} />}
            </RiseIn>
          </ScrollView>
        </Reachable>
        {hasFooter && (
          <View style={{ borderTopWidth: 1, borderColor: c.line }}>
            <View
              style={[styles.column, styles.footer, { paddingBottom: (isWriting ? 0 : insets.bottom) + 16 }]}
            >
              <Pressable
                accessibilityRole="button"
                disabled={step === 1}
                aria-hidden={step === 1}
                onPress={() => onStep(step - 1)}
                style={[styles.back, step === 1 && styles.unseen]}
              >
                <Text weight="bold" tone="ink2">
                  Back
                </Text>
              </Pressable>
              <Button
                // Another one for each step: the keyboard moves on to the next step's heading.
                key={step}
                compact
                label={step === LAST_STEP ? 'Start chatting' : 'Next'}
                onPress={next}
              />
            </View>
          </View>
        )}
      </AboveKeyboard>
    </Animated.View>
  );
}

/**
 * In step 2 the first two dots are coloured and the second is wide. At the closing message, step
 * 4, all three are coloured and none is wide, and the label stays at "Step 3 of 3".
 */
function Progress({ step }: { step: number }) {
  const { c } = useTheme();
  return (
    <View
      accessible
      role="img"
      accessibilityLiveRegion="polite"
      accessibilityLabel={`Step ${Math.min(step, LAST_STEP)} of ${LAST_STEP}`}
      style={styles.dots}
    >
      {[1, 2, 3].map((dot) => (
        <View
          key={dot}
          style={[
            styles.dot,
            dot === step && styles.current,
            { backgroundColor: dot <= step ? c.accent : c.line },
          ]}
        />
      ))}
    </View>
  );
}

/**
 * `scroll` and `content` grow to the full height, so that the closing message can stand in its
 * middle.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { width: '100%', maxWidth: 560, alignSelf: 'center', paddingHorizontal: 24 },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 52 },
  dots: { flexDirection: 'row', gap: 8 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  current: { width: 28 },
  scroll: { flexGrow: 1 },
  content: { flexGrow: 1, paddingTop: 20, paddingBottom: 24, gap: 20 },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingTop: 12 },
  back: { minHeight: 48, justifyContent: 'center', paddingRight: 16 },
  unseen: { opacity: 0 },
});
