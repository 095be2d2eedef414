/*
 * Fetches the whole note, then plays it from an object URL in an `Audio` element whose events are
 * passed on to `tell`. One abort signal ties together the download, the listeners and the URL, so
 * closing ends them all.
 */
import type { VoiceListener, VoicePlayer, VoiceSource } from './voicePlayerTypes';

/** A browser's player sends no headers, so it gets the note once all of it is here. */
export function openVoice({ uri, headers }: VoiceSource, tell: VoiceListener): VoicePlayer {
  const closing = new AbortController();
  const { signal } = closing;
  const sound = new Audio();
  // The duration is NaN before the metadata is known and can be infinite for a stream; both are
  // told as null.
  const heard = () => tell.heard(sound.currentTime, Number.isFinite(sound.duration) ? sound.duration : null);
  sound.addEventListener('canplay', () => tell.ready(), { once: true, signal });
  sound.addEventListener('timeupdate', heard, { signal });
  // A browser also fires `pause` when the sound reaches its end, which `ended` reports by itself.
  sound.addEventListener('pause', () => sound.paused && !sound.ended && tell.paused(), { signal });
  sound.addEventListener('ended', () => tell.ended(), { signal });
  sound.addEventListener('error', () => tell.failed(), { signal });
  fetch(uri, { headers, signal })
    .then((reply) => (reply.ok ? reply.blob() : Promise.reject()))
    .then((note) => {
      const url = URL.createObjectURL(note);
      signal.addEventListener('abort', () => URL.revokeObjectURL(url));
      sound.src = url;
    })
    .catch(() => signal.aborted || tell.failed());
  return {
    play(speed) {
      sound.playbackRate = speed;
      sound.play().catch(() => signal.aborted || tell.paused());
    },
    pause: () => sound.pause(),
    seek(seconds) {
      sound.currentTime = seconds;
      heard();
    },
    setSpeed(speed) {
      sound.playbackRate = speed;
    },
    close() {
      // Comes first, so that the pause below finds no listener and tells nothing.
      closing.abort();
      sound.pause();
      sound.removeAttribute('src');
    },
  };
}
