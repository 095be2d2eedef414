import { useState } from 'react';
import { firstNameOf } from '@/core/format';
import type { Person, WatchState } from '@/core/records';
import { useSteady } from '@/core/useSteady';
import { canControlWatch, watchActionText } from '@/rules';
import { askUntil, confirm } from '@/ui/overlays';
import { useSettled } from '@/ui/Settled';
import { controlWatch, stopWatching, useWatchStore } from './watchStore';

const CAPTION_MS = 3500;

/** True for a moment after each change, and not for what was there at first. */
const useJustChanged = (value: number) => useSteady(value, CAPTION_MS) !== value;

export type Steering = ReturnType<typeof useSteering>;

/** What I may do to the video for everybody, and in words, what was just done to it. */
export function useSteering(watch: WatchState, meId: string, people: (id: string) => Person) {
  const { startedBy, control, last, playing } = watch;
  const maySteer = canControlWatch(watch, meId);
  const nameOf = (id: string) => (id === meId ? 'You' : firstNameOf(people(id)));
  const starter = startedBy === meId ? 'you' : nameOf(startedBy);

  const isStill = useSettled(String(playing), true);
  const [refusals, setRefusals] = useState(0);
  const isRefused = useJustChanged(refusals);
  const isNews = useJustChanged(watch.seq);
  const said =
    isNews && last && last.action !== 'change' ? watchActionText(watch, nameOf(last.userId)) : null;

  const steer: typeof controlWatch = async (action, to) => {
    if (maySteer) await controlWatch(action, to);
    else setRefusals(refusals + 1);
  };
  return {
    maySteer,
    nameOf,
    caption: isRefused ? `Only ${starter} can pause and skip this video.` : said,
    rule:
      control === 'everyone' ? 'Anyone in the call can pause or skip.' : `Only ${starter} can pause or skip.`,
    steer,
    /** When somebody else has just done the same, a press that was on its way would undo it. */
    playOrPause: async () => {
      if (isStill) await steer(playing ? 'pause' : 'play');
    },
  };
}

/** Only the video that was asked about: others may have ended it meanwhile, and begun another. */
export async function askStop() {
  const videoNow = () => useWatchStore.getState().watch?.videoId;
  const asked = videoNow();
  const onGone = (run: () => void) => useWatchStore.subscribe(() => videoNow() !== asked && run());
  const agreed = await askUntil(onGone, () =>
    confirm({
      title: 'Stop watching?',
      message: 'The video stops for everyone in the call.',
      confirmLabel: 'Stop watching',
      danger: true,
    }),
  );
  if (agreed) await stopWatching();
}
