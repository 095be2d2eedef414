import { Room, RoomEvent, Track } from 'livekit-client';
import type { BroadcastAccess } from '@/core/records';
import { playTrack, stopTrack } from '@/platform/callAudio';
import type { CallVideoTrack } from '@/platform/callVideoProps';

type Events = {
  /** Null when the host has stopped sharing it. */
  onScreen: (screen: CallVideoTrack | null) => void;
  onHostLeft: () => void;
  /** Also when the room couldn't be joined. */
  onDisconnected: () => void;
};

export type BroadcastRoom = ReturnType<typeof broadcastRoom>;

/** The room where somebody shows their screen. Whoever watches sends nothing. */
export function broadcastRoom(hostId: string, { onScreen, onHostLeft, onDisconnected }: Events) {
  const room = new Room({ adaptiveStream: true, dynacast: true });
  let isMuted = false;
  room
    .on(RoomEvent.TrackSubscribed, (track, publication) => {
      playTrack(track);
      if (track.kind === Track.Kind.Audio) publication.setEnabled(!isMuted);
      else if (publication.source === Track.Source.ScreenShare) onScreen(track as CallVideoTrack);
    })
    .on(RoomEvent.TrackUnsubscribed, (track) => {
      stopTrack(track);
      if (track.kind === Track.Kind.Video) onScreen(null);
    })
    .on(RoomEvent.ParticipantDisconnected, ({ identity }) => {
      if (identity === hostId) onHostLeft();
    })
    .on(RoomEvent.Disconnected, onDisconnected);
  return {
    join: ({ url, token }: BroadcastAccess) => room.connect(url, token),
    leave: () => room.disconnect(),
    /** Only the sound: the picture goes on. */
    setMuted(muted: boolean) {
      isMuted = muted;
      for (const person of room.remoteParticipants.values()) {
        for (const publication of person.audioTrackPublications.values()) publication.setEnabled(!muted);
      }
    },
  };
}
