import {
  ConnectionQuality,
  ConnectionState,
  DisconnectReason,
  type Participant,
  type RemoteParticipant,
  Room,
  RoomEvent,
} from 'livekit-client';
import { shallow } from 'zustand/shallow';
import { api, cx } from '@/core/api';
import { playSound, tap } from '@/core/device/sounds';
import { untold } from '@/core/patience';
import { reached } from '@/core/reached';
import type { RoomAccess } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { playTrack, setupWebRTC, startCallAudio, stopCallAudio, stopTrack } from '@/platform/callAudio';
import { keepScreenOn } from '@/platform/screenOn';
import { diag, errorText, type Fact, reportCall, restartLog } from './diagnostics';
import { DROPPED, endCallHere, MOVED } from './leave';
import { nameOf } from './names';
import { showOngoing } from './ongoing';
import { type OwnTracks, ownTracks } from './ownTracks';
import { roomFacts } from './roomFacts';
import { tilesOf } from './tiles';
import { type CallTile, useCall } from './useCall';
import { currentVisit, stopRinging, type Visit } from './visit';

// Brought by two parts of the app, the client would join the first load.
export { broadcastRoom } from './broadcastRoom';

/** A media room that this phone is in. Its client is big: it comes with this file, at the first call. */
export type CallRoom = OwnTracks & {
  hasOthers(): boolean;
  facts(): Fact[];
  leave(): void;
};

/** Fails when the room can't be joined. A visit that has ended meanwhile leaves nothing open, and doesn't fail. */
export async function joinRoom(
  visit: Visit,
  { url, token, call }: RoomAccess,
  video: boolean,
): Promise<void> {
  restartLog();
  diag(`connect (${video ? 'video' : 'voice'})`);
  await setupWebRTC();
  await startCallAudio();
  if (currentVisit() !== visit) {
    if (!currentVisit()) stopCallAudio();
    return;
  }
  diag('audio policy set');
  const room = new Room({
    adaptiveStream: true,
    dynacast: true,
    audioCaptureDefaults: { echoCancellation: true, noiseSuppression: true, autoGainControl: true },
    // It would look like a lost connection, and the page that goes would get back in. `leaveWithPage` leaves.
    disconnectOnPageLeave: false,
  });
  const stands = () => visit.room === joined && currentVisit() === visit;
  const own = ownTracks(room, stands);
  const joined: CallRoom = {
    ...own,
    hasOthers: () => room.remoteParticipants.size > 0,
    facts: () => roomFacts(room),
    leave() {
      own.close();
      room.disconnect();
    },
  };
  visit.room = joined;
  listen(room, visit, stands);
  let isIn = false;
  // A room that can't be joined reports this too, before it fails. But whoever is sent away would wait in vain.
  room.on(RoomEvent.Disconnected, (reason) => {
    if (stands() && (isIn || isSentAway(reason))) lost(visit, reason);
  });
  try {
    await room.connect(url, token);
  } catch (error) {
    if (!stands()) return;
    diag(`join failed: ${errorText(error)}`);
    throw error;
  }
  // Left before its client began to connect, the room was joined all the same.
  if (!stands()) return joined.leave();
  isIn = true;
  diag('joined the room');
  refreshTiles(room);
  if (joined.hasOthers()) tap.firm();
  await own.followMic();
  await own.followCamera();
  if (!stands()) return;
  const { cameraOn } = useCall.getState();
  showOngoing(call, cameraOn);
  if (cameraOn) keepScreenOn('camera', true);
}

function refreshTiles(room: Room) {
  // Until the room is joined, I'm nobody in it, and would be shown beside myself.
  if (room.localParticipant.identity) setTiles(tilesOf(room));
}

/** A tile that says the same stays the same, so that only whoever begins to speak is drawn again. */
function setTiles(told: CallTile[]) {
  const held = useCall.getState().tiles;
  const tiles = told.map((tile) => held.find((other) => shallow(other, tile)) ?? tile);
  if (!shallow(tiles, held)) useCall.setState({ tiles });
}

function listen(room: Room, visit: Visit, stands: () => boolean) {
  /**
   * What a room still tells after it was left concerns nobody. And where its client has to connect anew, it lets
   * everybody leave and come again: they stay where they are meanwhile.
   */
  const isAnew = () => room.state === ConnectionState.Reconnecting;
  const here =
    <Event extends unknown[]>(effect?: (...event: Event) => void) =>
    async (...event: Event) => {
      // It says that it connects anew only after they have left.
      await Promise.resolve();
      if (!stands()) return;
      if (isAnew()) setTiles(useCall.getState().tiles.map((tile) => ({ ...tile, speaking: false })));
      else refreshTiles(room);
      effect?.(...event);
    };
  const whose = (person: Participant) => (person.isLocal ? 'me' : nameOf(person.identity));

  room
    .on(RoomEvent.ParticipantConnected, ({ identity }) => {
      if (!stands()) return;
      const isNew = !useCall.getState().tiles.some(({ userId }) => userId === identity);
      refreshTiles(room);
      if (isNew) greet(visit);
    })
    .on(
      RoomEvent.ParticipantDisconnected,
      here(({ connectionQuality }) => {
        if (isAnew()) return;
        visit.isBroken = connectionQuality === ConnectionQuality.Lost;
        cueOfGroup('left');
      }),
    )
    .on(RoomEvent.TrackSubscribed, playTrack)
    .on(RoomEvent.TrackUnsubscribed, stopTrack)
    .on(
      RoomEvent.TrackSubscribed,
      here(({ kind }, _, person) => diag(`subscribed ${whose(person)} ${kind}`)),
    )
    .on(
      RoomEvent.TrackUnsubscribed,
      here(({ kind }, _, person) => diag(`unsubscribed ${whose(person)} ${kind}`)),
    )
    .on(
      RoomEvent.TrackSubscriptionFailed,
      here((_, person: RemoteParticipant, reason) =>
        diag(`subscribe FAILED ${whose(person)} ${reason ?? ''}`),
      ),
    )
    .on(
      RoomEvent.TrackMuted,
      here(({ kind }, person) => diag(`${whose(person)} muted ${kind}`)),
    )
    .on(
      RoomEvent.TrackUnmuted,
      here(({ kind }, person) => diag(`${whose(person)} unmuted ${kind}`)),
    )
    .on(
      RoomEvent.LocalTrackPublished,
      here(({ source }) => diag(`published my ${source}`)),
    )
    .on(RoomEvent.LocalTrackUnpublished, here())
    .on(RoomEvent.ActiveSpeakersChanged, here())
    .on(RoomEvent.ConnectionQualityChanged, here())
    .on(
      RoomEvent.MediaDevicesError,
      here((error) => diag(`device error: ${errorText(error)}`)),
    )
    .on(
      RoomEvent.AudioPlaybackStatusChanged,
      here((allowed) => diag(`audio playback allowed: ${allowed}`)),
    )
    .on(RoomEvent.ConnectionStateChanged, (state) => {
      if (!stands() || state === ConnectionState.Connecting) return;
      const isThere = state === ConnectionState.Connected;
      useCall.setState(({ lostAt }) => ({ lostAt: isThere ? null : (lostAt ?? serverNow()) }));
    })
    .on(RoomEvent.SignalReconnecting, here())
    .on(
      RoomEvent.Reconnecting,
      here(() => diag('reconnecting')),
    )
    .on(
      RoomEvent.Reconnected,
      here(() => {
        diag('reconnected');
        reached.tell();
      }),
    );
}

function greet(visit: Visit) {
  if (!visit.isWaiting) return cueOfGroup('joined');
  visit.isWaiting = false;
  stopRinging(visit);
  tap.firm();
  if (usePhonePrefs.getState().sounds) playSound('connected');
}

/** Between two people, a call that ends says enough. */
function cueOfGroup(cue: 'joined' | 'left') {
  const isGroup = (useCall.getState().call?.members.length ?? 0) > 2;
  if (isGroup && usePhonePrefs.getState().sounds) playSound(cue, 0.7);
}

/** The server wants me here no longer. */
const isSentAway = (reason?: DisconnectReason) =>
  reason === DisconnectReason.DUPLICATE_IDENTITY ||
  reason === DisconnectReason.PARTICIPANT_REMOVED ||
  reason === DisconnectReason.ROOM_DELETED ||
  reason === DisconnectReason.ROOM_CLOSED;

/** The client has given up; what it mends by itself isn't told here. */
function lost(visit: Visit, reason?: DisconnectReason) {
  const why = reason === undefined ? 'no reason' : (DisconnectReason[reason] ?? String(reason));
  diag(`disconnected (${why})`);
  if (isSentAway(reason))
    return endCallHere(reason === DisconnectReason.DUPLICATE_IDENTITY ? MOVED : undefined);
  if (!visit.isReturning) return comeBack(visit, why);
  reportCall(`dropped again while getting back in (${why})`);
  endCallHere(DROPPED);
}

/** Once: who is lost again on the way is out. */
async function comeBack(visit: Visit, why: string) {
  const { call, voice, cameraOn } = useCall.getState();
  if (!call) return;
  visit.isReturning = true;
  function giveUp(problem: string) {
    reportCall(`dropped (${why}), ${problem}`);
    endCallHere(DROPPED);
  }
  const result = await untold(() =>
    voice ? cx.joinVoice(voice.constellationId, voice.nebulaId) : api.joinCall(call.id),
  );
  if (currentVisit() !== visit) return;
  if (!result.ok) return giveUp(`couldn't get back in: ${result.error}`);
  visit.room?.leave();
  visit.room = null;
  try {
    await joinRoom(visit, result.data, cameraOn);
  } catch (error) {
    return giveUp(`getting back in failed: ${errorText(error)}`);
  }
  if (currentVisit() !== visit) return;
  visit.isReturning = false;
  diag('back in the call');
}
