/*
 * Puts the state of a room into pairs of label and text for the call's diagnostics. It reads the
 * room once and changes nothing, so the pairs hold for that moment only. My own side comes first,
 * then everybody else's sound.
 */
import { type RemoteTrackPublication, type Room, Track } from 'livekit-client';
import type { Fact } from './diagnostics';
import { nameOf } from './names';

/** What the room says of everybody's sound, and of my camera. */
export function roomFacts(room: Room): Fact[] {
  const me = room.localParticipant;
  const facts: Fact[] = [
    ['room', room.state],
    ['my mic', ownMic(room)],
    ['my speaking', String(me.isSpeaking)],
  ];
  const camera = me.getTrackPublication(Track.Source.Camera)?.track;
  if (camera) {
    // Browsers may leave settings out, hence the question marks.
    const { facingMode = '?', width = '?', height = '?' } = camera.mediaStreamTrack.getSettings();
    facts.push(['my camera', `${facingMode} ${width}×${height}`]);
  }
  for (const person of room.remoteParticipants.values()) {
    const name = nameOf(person.identity);
    const sounds = [...person.audioTrackPublications.values()].map(heard);
    // Somebody without a microphone track still gets a line; somebody with two gets two, and then
    // one for speaking.
    for (const sound of sounds.length > 0 ? sounds : ['nothing published'])
      facts.push([`${name} audio`, sound]);
    facts.push([`${name} speaking`, String(person.isSpeaking)]);
  }
  return facts;
}

function ownMic(room: Room): string {
  const mic = room.localParticipant.getTrackPublication(Track.Source.Microphone);
  if (!mic) return 'not published';
  const track = mic.track?.mediaStreamTrack;
  const state = track ? `track ${track.readyState}${track.enabled ? '' : ' (disabled)'}` : 'no track';
  return `published, ${mic.isMuted ? 'muted' : 'on'}, ${state}`;
}

/**
 * 'muted' is what the sender chose, '(no data)' that nothing arrives: 'subscribed, unmuted,
 * enabled, track live (no data)' is silence that nobody asked for.
 */
function heard(sound: RemoteTrackPublication): string {
  const track = sound.track?.mediaStreamTrack;
  return [
    sound.isSubscribed ? 'subscribed' : 'NOT subscribed',
    sound.isMuted ? 'muted' : 'unmuted',
    sound.isEnabled ? 'enabled' : 'DISABLED',
    track
      ? `track ${track.readyState}${track.enabled ? '' : ' (off)'}${track.muted ? ' (no data)' : ''}`
      : 'no track',
  ].join(', ');
}
