import { useIsFocused } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { useCall } from '@/calls/engine/useCall';
import { useTopEdges } from '@/calls/freeTop';
import { UnderStrip } from '@/calls/UnderStrip';
import { useWide } from '@/ui/layout';

/** Those that show the voice nebula that I'm in by themselves. */
const SHOW_IT = ['index', 'mentions', 'you', 'voice', '[cid]/index'];
/** Those that stand beside a constellation's nebulas in a wide window, and so beside what shows it there. */
const BESIDE_NEBULAS = ['[cid]/thread/[tid]', '[cid]/new-post'];

type Props = {
  /** The screen's name in the night side's navigator. */
  name: string;
  children: ReactNode;
};

/**
 * Around a screen of the night side: whoever can be heard or seen in a voice nebula reads so, and can end it. Each
 * screen has a strip of its own, so that the one beneath stays where it is.
 */
export const WithVoiceStrip = ({ name, children }: Props) =>
  SHOW_IT.includes(name) ? children : <Under isBeside={BESIDE_NEBULAS.includes(name)}>{children}</Under>;

function Under({ isBeside, children }: { isBeside: boolean; children: ReactNode }) {
  const isInVoice = useCall(({ call, voice }) => call !== null && voice !== null);
  const isShownBeside = useWide() && isBeside;
  const isInFront = useIsFocused();
  const [top, setTop] = useState(0);
  useEffect(() => {
    if (!isInFront) return;
    useTopEdges.setState({ front: top });
    return () => useTopEdges.setState({ front: 0 });
  }, [isInFront, top]);
  return (
    <UnderStrip
      when={isInVoice && !isShownBeside}
      onLayout={({ nativeEvent }) => setTop(nativeEvent.layout.y)}
    >
      {children}
    </UnderStrip>
  );
}
