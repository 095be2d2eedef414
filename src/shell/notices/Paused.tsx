/*
 * Keeps the pause screen up while the session holds a pause notice, and removes it once the server
 * says it is back. The interval, the return to the foreground and the button all go through check,
 * which writes what it finds to the session store, and the screen renders from there.
 */
import { useEffect, useState } from 'react';
import { useSession } from '@/core/session';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import type { PausedNotice } from '@/rules';
import { Button } from '@/ui/controls';
import { BlockingScreen } from './BlockingScreen';
import { checkStatus } from './checkStatus';

/**
 * The note on the screen says "30 seconds" in words, so the two have to change together.
 */
const PAUSED_RECHECK_MS = 30_000;
const COMES_BACK =
  "Your chats and sign-in are safe. Quivel comes back here by itself as soon as it's running again.";

/** Covers the app while the service rests, and finds out by itself when it runs again. */
export function Paused() {
  const notice = useSession((s) => s.paused);
  return notice && <PausedScreen notice={notice} />;
}

function PausedScreen({ notice }: { notice: PausedNotice }) {
  const [busy, setBusy] = useState(false);
  const [stillPaused, setStillPaused] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new message starts the 30 seconds anew
  useEffect(checkAgainAndAgain, [notice]);

  async function tryNow() {
    setBusy(true);
    setStillPaused(false);
    const answered = await check();
    setBusy(false);
    // Without an answer this stays false, so "Still paused" is shown only after the server was
    // reached. When the service is back the value no longer matters, as the notice is gone.
    setStillPaused(answered);
  }

  return (
    <BlockingScreen
      level="paused"
      title="Quivel is paused"
      lines={[notice.message, COMES_BACK]}
      note={`${stillPaused ? 'Still paused. ' : ''}Quivel checks again every 30 seconds.`}
    >
      <Button label={busy ? 'Checking…' : 'Try again now'} icon="refresh" busy={busy} onPress={tryNow} />
    </BlockingScreen>
  );
}

/** True when the server answered. */
async function check(): Promise<boolean> {
  const status = await checkStatus();
  // Read after the wait, so that the answer is compared with the notice of now.
  const { paused, setPaused } = useSession.getState();
  if (!status || !paused) return false;
  if (status.back) {
    setPaused(null);
  } else if (status.message && status.message !== paused.message) {
    // Stored only when the message differs, since a new notice object restarts the interval. A
    // reply without `since` keeps the known one.
    setPaused({ message: status.message, since: status.since ?? paused.since });
  }
  return true;
}

/**
 * The interval first fires after 30 seconds and skips its turn in the background, so coming to the
 * front checks at once. The returned function is the effect's cleanup.
 */
function checkAgainAndAgain() {
  const timer = setInterval(() => {
    if (inForeground()) check();
  }, PAUSED_RECHECK_MS);
  const stop = onForegroundChange((front) => {
    if (front) check();
  });
  return () => {
    clearInterval(timer);
    stop();
  };
}
