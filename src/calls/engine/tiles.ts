/*
 * Turns the people in a room into CallTile records, the local person first and the others in the
 * order of the room's map. Each camera and shared screen goes through seen, so a tile holds a
 * track only while there is something to look at.
 */
import { ConnectionQuality, ConnectionState, type Participant, type Room, Track } from 'livekit-client';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import type { CallTile } from './useCall';

export const tilesOf = (room: Room): CallTile[] =>
  [room.localParticipant, ...room.remoteParticipants.values()].map((person) => ({
    userId: person.identity,
    local: person.isLocal,
    camera: seen(person, Track.Source.Camera),
    screen: seen(person, Track.Source.ScreenShare),
    micMuted: person.getTrackPublication(Track.Source.Microphone)?.isMuted ?? true,
    // Without the room nobody tells that they have stopped.
    speaking: room.state === ConnectionState.Connected && person.isSpeaking,
    lost: !person.isLocal && person.connectionQuality === ConnectionQuality.Lost,
  }));

function seen(person: Participant, source: Track.Source): CallVideoTrack | null {
  const publication = person.getTrackPublication(source);
  // Mute is checked first, because a muted publication can still hold its track.
  const track = publication?.isMuted ? undefined : publication?.videoTrack;
  return (track as CallVideoTrack | undefined) ?? null;
}
