import { createAudioPlayer } from 'expo-audio';
import { forSounds, forVoice } from './audioMode';
import { onForegroundChange } from './foreground';
import { nativeModule } from './nativeModule';
import { keepScreenOn } from './screenOn';
import type { VoiceListener, VoicePlayer, VoiceSource } from './voicePlayerTypes';

export function openVoice(source: VoiceSource, tell: VoiceListener): VoicePlayer {
  const player = createAudioPlayer(source, { updateInterval: 100 });
  let wanted = false;
  let wasLoaded = false;
  let wasPlaying = false;
  let isOver = false;
  const end = () => {
    keepScreenOn(player, false);
    forSounds();
  };
  player.addListener('playbackStatusUpdate', (status) => {
    const { error, isLoaded, playing, currentTime, duration, didJustFinish } = status;
    // After an error it never plays again, and only tells that it's paused.
    if (isOver) return;
    if (error) {
      isOver = true;
      wanted = false;
      end();
      return tell.failed();
    }
    if (isLoaded && !wasLoaded) tell.ready();
    if (isLoaded) tell.heard(currentTime, duration > 0 ? duration : null);
    if (didJustFinish) {
      end();
      tell.ended();
    } else if (wasPlaying && !playing && !status.isBuffering) {
      wanted = false;
      end();
      tell.paused();
    } else if (playing && !wanted) player.pause(); // After an interruption, the player goes on by itself.
    wasLoaded = isLoaded;
    wasPlaying = playing;
  });
  // Out of sight, the phone would cut it off at any moment.
  const stopFollowing = onForegroundChange((front) => {
    if (!front && wanted) player.pause();
  });
  const headphones = nativeModule?.addListener('unplugged', () => {
    if (wanted) player.pause();
  });
  const setSpeed = (speed: number) => {
    try {
      player.shouldCorrectPitch = true;
      player.setPlaybackRate(speed, 'high');
    } catch {
      // It goes on as fast as before.
    }
  };
  return {
    async play(speed) {
      wanted = true;
      await forVoice();
      if (!wanted) return;
      // It would end with the light, in the middle of a sentence.
      keepScreenOn(player, true);
      player.play();
      setSpeed(speed);
    },
    pause() {
      wanted = false;
      wasPlaying = false;
      player.pause();
      end();
    },
    seek: (seconds) => player.seekTo(seconds).catch(() => {}),
    setSpeed,
    close() {
      isOver = true;
      stopFollowing();
      headphones?.remove();
      if (wanted) end();
      wanted = false;
      player.remove();
      // Only this ends the sound at once: what was merely removed plays on until its memory is needed.
      player.release();
    },
  };
}
