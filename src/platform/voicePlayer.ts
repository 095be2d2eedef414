import { createAudioPlayer } from 'expo-audio';
import { forSounds, forVoice } from './audioMode';
import type { VoiceListener, VoicePlayer, VoiceSource } from './voicePlayerTypes';

export function openVoice(source: VoiceSource, tell: VoiceListener): VoicePlayer {
  const player = createAudioPlayer(source, { updateInterval: 100 });
  let wanted = false;
  let wasLoaded = false;
  let wasPlaying = false;
  player.addListener('playbackStatusUpdate', (status) => {
    const { error, isLoaded, playing, currentTime, duration, didJustFinish } = status;
    if (error) return tell.failed();
    if (isLoaded && !wasLoaded) tell.ready();
    if (isLoaded) tell.heard(currentTime, duration > 0 ? duration : null);
    if (didJustFinish) {
      forSounds();
      tell.ended();
    } else if (wasPlaying && !playing && !status.isBuffering) tell.paused();
    wasLoaded = isLoaded;
    wasPlaying = playing;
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
      player.play();
      setSpeed(speed);
    },
    pause() {
      wanted = false;
      wasPlaying = false;
      player.pause();
      forSounds();
    },
    seek: (seconds) => player.seekTo(seconds).catch(() => {}),
    setSpeed,
    close() {
      if (wanted) forSounds();
      wanted = false;
      player.remove();
    },
  };
}
