import { useEffect, useState } from 'react';
import { isShown, useCall } from '@/calls/engine/useCall';
import { useSession } from '@/core/session';
import { finishWelcome, resumeWelcome, useWelcome } from '@/core/welcome';
import { useIsFromLink, useIsWithin } from '@/ui/front';
import { Layer } from '@/ui/layers';
import { InFrontContext } from '@/ui/useWhileSeen';
import { WELCOMED } from './steps';
import { WelcomeFlow } from './WelcomeFlow';

/** Leads a new user through the first steps. The layer stays, so that the flow can fade away in it. */
export function WelcomeFlowHost() {
  const user = useSession((s) => s.user);
  const waiting = useWelcome((s) => s.userId);
  const userId = user?.id;
  const [step, setStep] = useState(1);
  useEffect(() => {
    if (userId) resumeWelcome(userId);
  }, [userId]);

  // What a link has opened comes first, such as the friend who sent it, and a friend who calls is talked to.
  const isFromLink = useIsFromLink();
  const isWriting = useIsWithin('/chat');
  const isInCall = useCall(isShown);
  const waits = isFromLink || isWriting || isInCall;
  const shown = user !== null && waiting === user.id && !user.restricted;
  const mayGoBack = shown && step > 1 && step < WELCOMED;

  function finish() {
    if (userId) finishWelcome(userId);
    setStep(1);
  }
  return (
    <InFrontContext value={!waits || !shown}>
      <Layer
        level="welcome"
        keeps
        modal={shown && !waits}
        label="Welcome to Quivel"
        onBack={mayGoBack ? () => setStep(step - 1) : undefined}
      >
        {shown && <WelcomeFlow user={user} step={step} onStep={setStep} onFinish={finish} />}
      </Layer>
    </InFrontContext>
  );
}
