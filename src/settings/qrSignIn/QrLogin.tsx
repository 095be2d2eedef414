/*
 * Loads the sign-in request behind a scanned code, asks whether to allow it, and sends the answer.
 * `state` holds what the server has said so far, while `shown` is worked out from it on each
 * render and turns an open question into a dead one when its time is up. Rendering, the back
 * button and `answer` all go by `shown`, so a question that has run out can't be answered. Going
 * back from an open question declines it.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { answerQrRequest, getQrRequest } from '@/core/api/qrSignIn';
import type { QrSignInRequest } from '@/core/records';
import { QR_ID_PATTERN } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Button, Notice, Spinner, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { goBack, Screen } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';

/**
 * Runs from loading to ask, then through approving to done or through declining to declined. Any
 * failure ends in gone, from which only leaving is possible.
 */
type State =
  | { at: 'loading' }
  /** Each request is answered once: what is being sent can't be taken back. */
  | { at: 'ask' | 'approving' | 'declining' | 'done'; request: QrSignInRequest }
  | { at: 'declined' }
  | { at: 'gone'; message: string };

const RAN_OUT = 'That QR code has run out. Show a new one on the computer.';
const DECLINED_SHOWN_MS = 1200;

/**
 * A failure without a message of its own is shown as a code that has run out.
 */
const gone = (message: string): State => ({ at: 'gone', message: message || RAN_OUT });

/** Asks whether a computer that shows a QR code may sign in as me. */
export function QrLogin({ id }: { id: string }) {
  const isCode = QR_ID_PATTERN.test(id);
  // Text that can't be a code starts out as gone, and the effect below then asks the server
  // nothing.
  const [state, setState] = useState<State>(
    isCode ? { at: 'loading' } : gone("That isn't a Quivel sign-in code."),
  );

  useEffect(() => {
    if (!isCode) return;
    // An answer that comes after the screen was left, or for an earlier `id`, is dropped.
    let isOpen = true;
    getQrRequest(id).then((result) => {
      if (isOpen) setState(result.ok ? { at: 'ask', request: result.data } : gone(result.message));
    });
    return () => {
      isOpen = false;
    };
  }, [id, isCode]);

  // Leaves the notice up for 1.2 s and then goes back. If the screen is left sooner, the cleanup
  // stops the timer, which would otherwise go back a second time.
  useEffect(() => {
    if (state.at !== 'declined') return;
    const timer = setTimeout(goBack, DECLINED_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [state.at]);

  // A ref, since it changes at once: two presses before the next render would both still see `ask`
  // in `shown`. It is never reset, not even after a failure, so another code needs a newly mounted
  // screen.
  const answered = useRef(false);
  async function answer(how: 'approve' | 'decline') {
    // `shown` is declared further down, which works because this runs only on a press, after the
    // render has set it.
    if (shown.at !== 'ask' || answered.current) return;
    answered.current = true;
    const { request } = shown;
    setState({ at: how === 'approve' ? 'approving' : 'declining', request });
    const result = await answerQrRequest(request.id, how);
    // The approval may have arrived though its reply didn't, so the message mustn't claim that
    // nobody was signed in. A decline that gets lost needs no such addition.
    if (!result.ok && result.error === 'unreachable' && how === 'approve') {
      setState(gone(`${result.message} If the computer is signed in already, it worked all the same.`));
    } else if (!result.ok) setState(gone(result.message));
    else setState(how === 'approve' ? { at: 'done', request } : { at: 'declined' });
  }

  const now = useNow();
  const seconds = 'request' in state ? secondsLeft(state.request, now) : 0;
  // Only an open question runs out here. Once an answer is on its way, the server's reply decides,
  // even if the seconds reach 0 meanwhile.
  const shown = state.at === 'ask' && seconds === 0 ? gone(RAN_OUT) : state;
  return (
    <Screen
      title="Sign in on a computer"
      contentStyle={styles.content}
      onBack={shown.at === 'ask' ? () => answer('decline') : goBack}
    >
      {shown.at === 'loading' && <Spinner />}
      {(shown.at === 'ask' || shown.at === 'approving' || shown.at === 'declining') && (
        <>
          <Question request={shown.request} seconds={seconds} />
          <Button
            label="Sign in"
            busy={shown.at === 'approving'}
            disabled={shown.at === 'declining'}
            onPress={() => answer('approve')}
          />
          <Button
            kind="secondary"
            label="Cancel"
            disabled={shown.at === 'approving'}
            onPress={() => answer('decline')}
          />
        </>
      )}
      {shown.at === 'done' && <Done request={shown.request} />}
      {shown.at === 'declined' && <Notice tone="info">Cancelled. Nobody was signed in.</Notice>}
      {shown.at === 'gone' && (
        <>
          <Notice>{shown.message}</Notice>
          <Button label="OK" onPress={goBack} />
        </>
      )}
    </Screen>
  );
}

/**
 * Rounds to the nearest second and never goes below 0: 1400 ms left give 1, 499 ms give 0, so a
 * question closes up to half a second before the code expires.
 */
const secondsLeft = ({ expiresAt }: QrSignInRequest, now: number) =>
  Math.max(0, Math.round((Date.parse(expiresAt) - now) / 1000));

/**
 * Whatever isn't `web` counts as the desktop app.
 */
const appOf = ({ app }: QrSignInRequest) => (app === 'web' ? 'Quivel in a browser' : 'Quivel Desktop');
const computerOf = (request: QrSignInRequest) => request.deviceName || appOf(request);

/**
 * Stays up while the answer is being sent, with the countdown still running.
 */
function Question({ request, seconds }: { request: QrSignInRequest; seconds: number }) {
  const { c } = useTheme();
  return (
    <>
      <View style={styles.head}>
        <Icon name="screen" size={48} color={c.accentText} />
        <Text display size={24} accessibilityRole="header" style={styles.centred}>
          Sign in on your computer?
        </Text>
        <Text weight="bold" style={styles.centred}>
          {computerOf(request)}
        </Text>
        <Text size={14} tone="muted" style={styles.centred}>
          {appOf(request)} · code works for {seconds}s
        </Text>
      </View>
      <View style={[styles.warning, { backgroundColor: c.dangerSoft }]}>
        <Icon name="shield" size={22} color={c.danger} />
        <Text size={14} style={styles.warningText}>
          Only approve if you're signing in on a computer in front of you right now. If someone sent you this
          code or asked you to scan it, tap Cancel: they'd get into your account.
        </Text>
      </View>
    </>
  );
}

/**
 * Names the computer as the question did, from the same request, which `answer` carried along
 * through its states.
 */
function Done({ request }: { request: QrSignInRequest }) {
  const { c } = useTheme();
  return (
    <>
      <View accessibilityLiveRegion="polite" style={styles.head}>
        <View style={[styles.disc, { backgroundColor: c.accent }]}>
          <Icon name="check" size={32} color={c.accentInk} strokeWidth={2.6} />
        </View>
        <Text display size={24} accessibilityRole="header" style={styles.centred}>
          You're signed in
        </Text>
        <Text tone="muted" style={styles.centred}>
          Quivel is open on {computerOf(request)}.
        </Text>
      </View>
      <Button label="Done" onPress={goBack} />
    </>
  );
}

const styles = StyleSheet.create({
  content: { maxWidth: 480, paddingHorizontal: 24, gap: 16 },
  head: { alignItems: 'center', gap: 8, paddingVertical: 16 },
  centred: { textAlign: 'center' },
  warning: { flexDirection: 'row', gap: 12, padding: 14, borderRadius: 14 },
  warningText: { flex: 1, lineHeight: 20 },
  disc: { width: 64, height: 64, borderRadius: 32, alignItems: 'center', justifyContent: 'center' },
});
