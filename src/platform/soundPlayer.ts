import { createAudioPlayer } from 'expo-audio';
import { prepareSounds } from './audioMode';
import type { SoundPlayer } from './soundPlayerTypes';

export function createSoundPlayer(asset: number): SoundPlayer {
  prepareSounds();
  const player = createAudioPlayer(asset);
  let latest = 0;
  return {
    async play(volume, loop) {
      latest += 1;
      const mine = latest;
      player.loop = loop;
      player.volume = volume;
      await player.seekTo(0);
      // It may have been stopped while it was being wound back.
      if (mine === latest) player.play();
    },
    stop() {
      latest += 1;
      try {
        player.pause();
        player.loop = false;
      } catch {
        // Whoever hangs up must get out of the call in any case.
      }
    },
  };
}
