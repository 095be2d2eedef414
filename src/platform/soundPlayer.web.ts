/*
 * Plays a sound through one audio element per player, so playing again starts it over instead of
 * adding a second.
 */
import { Asset } from 'expo-asset';
import type { SoundPlayer } from './soundPlayerTypes';

export function createSoundPlayer(asset: number): SoundPlayer {
  const sound = new Audio(Asset.fromModule(asset).uri);
  return {
    /** Rejects until the user has touched the page. */
    play(volume, loop) {
      sound.loop = loop;
      sound.volume = volume;
      // Pausing keeps the position.
      sound.currentTime = 0;
      return sound.play();
    },
    stop: () => sound.pause(),
  };
}
