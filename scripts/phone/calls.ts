/*
 * Carries out the app's calls for peer connections with werift's. `peerConnectionInit` makes a
 * connection under the number that the app chose, and later calls that work on one look it up by
 * that number. What happens on it goes back to the app as events, beside the returned
 * descriptions. Tracks made by `getUserMedia` wait under their ids until a transceiver is added
 * for them.
 */
import { randomUUID } from 'node:crypto';
import {
  MediaStreamTrack,
  RTCPeerConnection,
  RTCRtpCodecParameters,
  RTCRtpHeaderExtensionParameters,
  type RTCRtpTransceiver,
  RTP_EXTENSION_URI,
} from 'werift';
import { emit } from './world';

/** The native side of calls: it does reach the service's media rooms, but sends neither sound nor pictures. */

type Description = { type: 'offer' | 'answer'; sdp: string };
type Kind = 'audio' | 'video';
type Tracks = (streamId: string, tracks: object[]) => void;

const extensions = (...names: (keyof typeof RTP_EXTENSION_URI)[]) =>
  names.map((name) => new RTCRtpHeaderExtensionParameters({ uri: RTP_EXTENSION_URI[name] }));

const CODECS = {
  audio: [new RTCRtpCodecParameters({ mimeType: 'audio/opus', clockRate: 48_000, channels: 2 })],
  video: [
    new RTCRtpCodecParameters({
      mimeType: 'video/VP8',
      clockRate: 90_000,
      rtcpFeedback: [{ type: 'nack' }, { type: 'nack', parameter: 'pli' }],
    }),
  ],
};
/**
 * One object stands for the parameters of every sender and receiver, so nothing may change it in
 * place.
 */
const PARAMETERS = {
  transactionId: '',
  rtcp: { cname: '', reducedSize: false },
  headerExtensions: [],
  codecs: [],
  encodings: [{ active: true }],
};
const CAMERAS = [
  { deviceId: '0', facing: 'environment', label: 'Back', kind: 'videoinput' },
  { deviceId: '1', facing: 'front', label: 'Front', kind: 'videoinput' },
];

/**
 * Entries stay after a connection is closed, so a late call finds the closed one instead of
 * failing in `peer`.
 */
const peers = new Map<number, RTCPeerConnection>();
const ownTracks = new Map<string, MediaStreamTrack>();
/**
 * Counts transceivers over all connections, both those that the app adds and those that come with
 * a far track.
 */
let order = 0;

function peer(id: number) {
  const found = peers.get(id);
  // In the async methods this rejects their promise; in the others, such as `peerConnectionClose`,
  // it's thrown straight at the caller.
  if (!found) throw new Error(`There is no connection ${id}.`);
  return found;
}

/**
 * A connection has no description until one is set; the app then gets empty texts in place of
 * null.
 */
const sdpInfo = (description: { type: string; sdp: string } | null) => ({
  type: description?.type ?? '',
  sdp: description?.sdp ?? '',
});

function described(
  peerConnectionId: number,
  { id, mid, kind, direction, currentDirection }: RTCRtpTransceiver,
) {
  // The sender goes by the transceiver's own id. The receiver and its track have `far ` before it,
  // so that the two ends can't be mixed up.
  const end = { peerConnectionId, rtpParameters: PARAMETERS };
  const track = { id: `far ${id}`, peerConnectionId, kind, enabled: true, readyState: 'live', remote: true };
  return {
    id,
    peerConnectionId,
    mid,
    direction,
    currentDirection,
    isStopped: false,
    sender: { ...end, id },
    receiver: { ...end, id: `far ${id}`, track },
  };
}

/**
 * Read anew at each call, since `mid` and `currentDirection` change as descriptions are set. A
 * `mid` that isn't given yet is sent as null.
 */
const transceiversInfo = (id: number) =>
  peer(id)
    .getTransceivers()
    .map(({ id, mid, currentDirection }) => ({
      transceiverId: id,
      mid: mid ?? null,
      isStopped: false,
      currentDirection,
      senderRtpParameters: PARAMETERS,
      receiverRtpParameters: PARAMETERS,
    }));

const signaled = (pcId: number) =>
  emit('peerConnectionSignalingStateChanged', { pcId, signalingState: peer(pcId).signalingState });

type Asked = { trackId?: string; type: Kind; init?: { direction?: 'sendrecv' | 'sendonly' | 'recvonly' } };

function addTransceiver(id: number, { trackId = '', type, init }: Asked) {
  const direction = init?.direction ?? 'sendrecv';
  // With a track of the app's own, the transceiver gets that track. With an id that isn't known,
  // or none, it gets only the kind, and so has nothing to send.
  const transceiver = described(id, peer(id).addTransceiver(ownTracks.get(trackId) ?? type, { direction }));
  return { transceiverOrder: order++, transceiver, sender: transceiver.sender };
}

export const calls = {
  peerConnectionInit(_settings: object, pcId: number) {
    const made = new RTCPeerConnection({
      codecs: CODECS,
      headerExtensions: {
        audio: extensions('sdesMid', 'audioLevelIndication'),
        video: extensions('sdesMid'),
      },
      iceServers: [],
      iceUseIpv6: false,
      bundlePolicy: 'max-bundle',
    });
    // Stored before anything is subscribed, as `peer` must find it once events and calls come in.
    peers.set(pcId, made);
    made.connectionStateChange.subscribe((connectionState) =>
      emit('peerConnectionStateChanged', { pcId, connectionState }),
    );
    made.iceConnectionStateChange.subscribe((iceConnectionState) =>
      emit('peerConnectionIceConnectionChanged', { pcId, iceConnectionState }),
    );
    made.onIceCandidate.subscribe((candidate) => {
      // werift may call this without a candidate, when there are no more to come; the app isn't
      // told of that.
      if (!candidate) return;
      // Read when the candidate comes, so the app gets the local description as it stands by then.
      const sdp = sdpInfo(made.localDescription);
      emit('peerConnectionGotICECandidate', { pcId, candidate: candidate.toJSON(), sdp });
    });
    made.ontrack = ({ streams, transceiver: heard }) => {
      const transceiver = described(pcId, heard);
      // The streams carry only their ids, with no tracks listed; the track itself is in the
      // receiver. The place in the order comes from the same counter as in `addTransceiver`.
      emit('peerConnectionOnTrack', {
        pcId,
        streams: streams.map(({ id }) => ({ streamId: id, streamReactTag: id, tracks: [] })),
        receiver: transceiver.receiver,
        transceiver,
        transceiverOrder: order++,
      });
    };
    return true;
  },
  peerConnectionAddTransceiver: addTransceiver,
  // `audio` counts only if the track isn't found. A known camera track is passed on itself, and
  // brings its own kind.
  peerConnectionAddTrack: (id: number, trackId: string) => addTransceiver(id, { trackId, type: 'audio' }),
  async peerConnectionCreateOffer(id: number) {
    const offer = await peer(id).createOffer();
    return { sdpInfo: sdpInfo(offer), transceiversInfo: transceiversInfo(id) };
  },
  async peerConnectionSetLocalDescription(id: number, description: Description | null) {
    // null becomes undefined, with which a connection makes the fitting offer or answer itself.
    await peer(id).setLocalDescription(description ?? undefined);
    // Only after the description is set does the connection have its new signaling state, so this
    // has to follow the await. The event goes out before the promise gives its result.
    signaled(id);
    return { sdpInfo: sdpInfo(peer(id).localDescription), transceiversInfo: transceiversInfo(id) };
  },
  async peerConnectionSetRemoteDescription(id: number, description: Description) {
    await peer(id).setRemoteDescription(description);
    signaled(id);
    return { sdpInfo: sdpInfo(peer(id).remoteDescription), transceiversInfo: transceiversInfo(id) };
  },
  async peerConnectionAddICECandidate(id: number, candidate: RTCIceCandidateInit) {
    await peer(id).addIceCandidate(candidate as never);
    return sdpInfo(peer(id).remoteDescription);
  },
  peerConnectionClose(pcId: number) {
    peer(pcId).close();
    // Sent from here, so that the app hears of the end without depending on the connection's own
    // event.
    emit('peerConnectionStateChanged', { pcId, connectionState: 'closed' });
  },
  // The statistics are JSON as text, here an empty list.
  peerConnectionGetStats: async () => '[]',
  senderGetStats: async () => '[]',
  receiverGetStats: async () => '[]',
  // Gives back what was asked for as if it were in force, but changes nothing on the connection.
  senderSetParameters: async (_peer: number, _sender: string, parameters: object) => parameters,
  senderReplaceTrack: async () => {},
  transceiverSetDirection: async () => {},
  transceiverStop: async () => {},
  senderGetCapabilities: (kind: Kind) => ({ codecs: CODECS[kind] }),
  receiverGetCapabilities: (kind: Kind) => ({ codecs: CODECS[kind] }),

  createDataChannel(id: number, label: string, { ordered }: { ordered?: boolean } = {}) {
    const channel = {
      peerConnectionId: id,
      reactTag: randomUUID(),
      id: peer(id).createDataChannel(label, { ordered }).id,
    };
    // The app first gets the channel as `connecting`, and hears that it's open 800 ms later, by
    // the clock and not by the real channel's state. The event repeats the same ids, by which the
    // app can tell which channel is meant.
    setTimeout(() => emit('dataChannelStateChanged', { ...channel, state: 'open' }), 800);
    return { ...channel, label, ordered: true, protocol: '', negotiated: false, readyState: 'connecting' };
  },

  getUserMedia(wanted: Partial<Record<Kind, { facingMode?: string }>>, answer: Tracks) {
    // Makes one track for each kind that is wanted: `{ audio: true }` gives a single audio track,
    // and the order is always sound before pictures.
    const tracks = (['audio', 'video'] as const)
      .filter((kind) => wanted[kind])
      .map((kind) => {
        const id = randomUUID();
        // Kept under the id that the app gets, as `addTransceiver` looks it up there. Nothing
        // takes it out again.
        ownTracks.set(id, new MediaStreamTrack({ kind, id }));
        const settings = { deviceId: '1', facingMode: wanted.video?.facingMode ?? 'user' };
        return { id, kind, enabled: true, readyState: 'live', remote: false, peerConnectionId: -1, settings };
      });
    // The callback gets a new stream id and the tracks, 150 ms after the call has returned, much
    // as a phone needs a moment to open its camera.
    setTimeout(answer, 150, randomUUID(), tracks);
  },
  enumerateDevices: (tell: (devices: object[]) => void) => tell(CAMERAS),
  mediaStreamTrackApplyConstraints: async (_track: string, wanted: object) => wanted,
};
