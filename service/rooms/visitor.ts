/*
 * Speaks the signalling protocol with one client in a room, from its join request to its goodbye.
 * A new client becomes a member that enters the room, and one that lost its socket gets its old
 * member back with the news that piled up meanwhile. Incoming messages are dispatched to the media
 * connection, the tracks or the room, and answers go out through a single method that queues while
 * the socket is closed. Tracks are announced first and published once an offer brings them. Offers
 * run one at a time, and each answer ends by checking whether another is needed.
 */
import { gunzipSync } from 'node:zlib';
import {
  LeaveRequest_Action as Action,
  type AddTrackRequest,
  DisconnectReason,
  JoinRequest,
  ParticipantInfo,
  ParticipantInfo_State as Presence,
  type SessionDescription,
  SignalRequest,
  SignalResponse,
  TrackInfo,
  TrackType,
  WrappedJoinRequest,
  WrappedJoinRequest_Compression,
} from '@livekit/protocol';
import type { WebSocket } from 'ws';
import type { Pass } from './access';
import { Connection } from './connection';
import { type Member, type News, newSid, type Room } from './room';
import { Track } from './track';

/** How long a client may read why it has to leave, and close by itself. */
const GOODBYE_MS = 500;

/** Until a client knows a track that it has just published, and can hear that nobody watches it yet. */
const PUBLISHED_MS = 500;

const SERVER = { version: '1.0.0', protocol: 15 };

/** News that are worth nothing to whoever comes back: their client asks anew, or the next ones say it. */
const FLEETING = new Set<News['case']>([
  'answer',
  'mediaSectionsRequirement',
  'pong',
  'pongResp',
  'speakersChanged',
]);

const encode = (message: News) => new SignalResponse({ message }).toBinary();

function readJoin(text: string) {
  const { compression, joinRequest } = WrappedJoinRequest.fromBinary(Buffer.from(text, 'base64url'));
  const isPacked = compression === WrappedJoinRequest_Compression.GZIP;
  return JoinRequest.fromBinary(isPacked ? gunzipSync(joinRequest) : joinRequest);
}

/** A client comes into a room, or back into it after its socket was lost. */
export function receive(room: Room, pass: Pass, socket: WebSocket, request: string) {
  let join: JoinRequest;
  try {
    join = readJoin(request);
  } catch {
    // Broken base64, gzip or protobuf all end here, before the room has been touched.
    return socket.terminate();
  }
  if (!join.reconnect) {
    new Visitor(room, pass, socket, join);
    return;
  }
  // The identity alone isn't enough to resume: each visit gets its own sid, so a client that
  // remembers an older visit is told to leave and connect afresh instead of taking over the
  // present one.
  const known = room.members.get(pass.identity);
  if (known instanceof Visitor && known.info.sid === join.participantSid) return known.resume(socket);
  const reason = DisconnectReason.STATE_MISMATCH;
  socket.send(encode({ case: 'leave', value: { reason, action: Action.RECONNECT } }));
  setTimeout(() => socket.close(), GOODBYE_MS);
}

/** Somebody who is in a room with a client of their own. */
class Visitor implements Member {
  readonly isRecorded = false;
  readonly tracks = new Map<string, Track>();
  readonly info: ParticipantInfo;
  private connection = new Connection(() => this.connected());
  /**
   * Keyed by the client's own `cid`, unlike `tracks`, which is keyed by sid.
   */
  private announced = new Map<string, Track>();
  /**
   * Kept already encoded and in order, so whoever resumes reads each piece as it stood when it was
   * told.
   */
  private waiting: Uint8Array[] = [];
  /** Offers are answered one after another. */
  private work = Promise.resolve();
  /** Whether another offer is on its way. The first one comes by itself. */
  private isAsked = true;
  private isGone = false;

  constructor(
    private room: Room,
    pass: Pass,
    private socket: WebSocket,
    join: JoinRequest,
  ) {
    const { identity, name, canPublish } = pass;
    // `BigInt` throws on fractions, hence the rounding down: 1700000000750 ms becomes 1700000000
    // s. The state stays JOINED until the media connection reports in.
    this.info = new ParticipantInfo({
      sid: newSid('PA'),
      identity,
      name,
      state: Presence.JOINED,
      joinedAt: BigInt(Math.floor(Date.now() / 1000)),
      joinedAtMs: BigInt(Date.now()),
      permission: { canPublish, canSubscribe: true, canPublishData: canPublish },
      isPublisher: canPublish,
    });
    room.enter(this);
    this.tell({
      case: 'join',
      value: {
        room: room.info,
        participant: this.info,
        otherParticipants: room.others(this).map(({ info }) => info),
        serverVersion: SERVER.version,
        serverInfo: SERVER,
        pingInterval: 5,
        pingTimeout: 15,
        enabledPublishCodecs: [{ mime: 'video/VP8' }, { mime: 'audio/opus' }],
      },
    });
    room.changed(this);
    this.listen(socket);
    // Tracks have to be announced before the offer is taken, because the connection is handed
    // `announced` to match what the offer brings.
    for (const request of join.addTrackRequests) this.announce(request);
    if (join.publisherOffer) this.answer(join.publisherOffer);
  }

  get isReached() {
    return this.socket.readyState === this.socket.OPEN;
  }

  tell(news: News) {
    if (this.isReached) this.socket.send(encode(news));
    else if (!FLEETING.has(news.case)) this.waiting.push(encode(news));
  }

  resume(socket: WebSocket) {
    // The old socket's close event comes after the field below has changed, so its handler sees a
    // foreign socket and leaves this member in the room.
    this.socket.terminate();
    this.socket = socket;
    // A request for an offer is never queued, so one sent into the lost socket may be gone.
    // Without this reset, `look` would wait for its offer forever.
    this.isAsked = false;
    this.tell({ case: 'reconnect', value: { serverInfo: SERVER } });
    for (const news of this.waiting.splice(0)) socket.send(news);
    this.listen(socket);
  }

  private listen(socket: WebSocket) {
    socket.on('message', (bytes: Buffer) => {
      try {
        // Whatever throws here costs the client its socket, but not a failed offer: that runs
        // later and is caught in `answer`.
        this.hear(SignalRequest.fromBinary(bytes).message);
      } catch {
        socket.terminate();
      }
    });
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      if (socket !== this.socket || this.isGone) return;
      // Whoever hangs up while connecting often says nothing.
      if (this.info.state === Presence.ACTIVE) this.room.missing(this);
      else this.room.remove(this.info.identity, DisconnectReason.SIGNAL_CLOSE);
    });
  }

  private hear(message: SignalRequest['message']) {
    if (this.isGone) return;
    switch (message.case) {
      case 'offer':
        return this.answer(message.value);
      case 'addTrack':
        return this.announce(message.value);
      case 'trickle':
        this.connection.addCandidate(message.value.candidateInit).catch(() => {});
        return;
      case 'mute':
        return this.mute(message.value.sid, message.value.muted);
      case 'trackSetting':
        for (const sid of message.value.trackSids) this.connection.sectionOf(sid)?.fit(message.value);
        return;
      case 'ping':
        return this.tell({ case: 'pong', value: message.value });
      case 'pingReq': {
        const { timestamp } = message.value;
        const value = { lastPingTimestamp: timestamp, timestamp: BigInt(Date.now()) };
        return this.tell({ case: 'pongResp', value });
      }
      case 'leave':
        return this.room.remove(this.info.identity, DisconnectReason.CLIENT_INITIATED);
    }
  }

  private connected() {
    // Only the first report counts, so the room hears of the change once.
    if (this.info.state !== Presence.JOINED) return;
    this.info.state = Presence.ACTIVE;
    this.room.changed(this);
  }

  /** Nothing is awaited here: the offer that brings the track may be the next message. */
  private announce(request: AddTrackRequest) {
    if (!this.info.permission?.canPublish) return;
    const { cid, name, type, source, muted, width, height, stream, encryption, stereo, audioFeatures } =
      request;
    const info = new TrackInfo({
      sid: newSid('TR'),
      mimeType: type === TrackType.AUDIO ? 'audio/opus' : 'video/VP8',
      disableRed: true,
      layers: request.layers.toSorted((a, b) => a.width - b.width),
      ...{ name, type, source, muted, width, height, stream, encryption, stereo, audioFeatures },
    });
    // The sorted layers matter here: a track names them by index, with 0 as the smallest. Widths
    // 1280, 320, 640 become 320, 640, 1280.
    this.announced.set(cid, new Track(info, this.info.sid, (layers) => this.tellLayers(info, layers)));
    this.tell({ case: 'trackPublished', value: { cid, track: info } });
  }

  /** Spares the client the work of layers that nobody looks at. */
  private tellLayers({ sid: trackSid, type, layers }: TrackInfo, wanted: Set<number>) {
    if (type !== TrackType.VIDEO) return;
    // With three layers and 0 and 2 wanted, the first and third are enabled and the middle one is
    // not. An empty set turns all of them off.
    const qualities = layers.map(({ quality }, i) => ({ quality, enabled: wanted.has(i) }));
    this.tell({
      case: 'subscribedQualityUpdate',
      value: { trackSid, subscribedCodecs: [{ codec: 'vp8', qualities }] },
    });
  }

  private mute(sid: string, muted: boolean) {
    const track = [...this.announced.values()].find(({ info }) => info.sid === sid);
    if (!track) return;
    track.info.muted = muted;
    // A track that is only announced changes silently, since the others don't know it yet.
    if (this.tracks.has(sid)) this.room.changed(this);
  }

  private answer({ sdp, id }: SessionDescription) {
    this.work = this.work.then(async () => {
      if (this.isGone) return;
      const { came, gone } = await this.connection.take(sdp, this.announced);
      // The member may have left during the wait, and must not publish into the room afterwards.
      if (this.isGone) return;
      for (const track of gone) this.room.unpublish(this, track);
      for (const track of came) this.room.publish(this, track);
      const answer = await this.connection.answer(this.wanted());
      this.tell({ case: 'answer', value: { type: 'answer', id, ...answer } });
      for (const track of came) {
        this.tell({ case: 'trackSubscribed', value: { trackSid: track.info.sid } });
        // With no viewers by then, this tells the client to pause every layer.
        setTimeout(() => track.look(), PUBLISHED_MS);
      }
      this.isAsked = false;
      // Tracks that came or went while an offer was pending were skipped by `look`, so it has to
      // run again now.
      this.look();
    });
    // An offer may be on its way while its sender leaves.
    this.work = this.work.catch((error) => {
      if (!this.isGone) console.error(error);
    });
  }

  private wanted = () => this.room.others(this).flatMap(({ tracks }) => [...tracks.values()]);

  /** Asks the client for another offer when there is something new to hear or see, or less. */
  look() {
    const value = this.isAsked ? null : this.connection.missing(this.wanted());
    // Leaving before the flag is set matters: this news is dropped while the socket is closed, and
    // the flag would then block later requests.
    if (!value || !this.isReached) return;
    this.isAsked = true;
    this.tell({ case: 'mediaSectionsRequirement', value });
  }

  /**
   * Only the socket goes. Its close handler then decides: an active member counts as missing and
   * may resume, one still connecting is removed.
   */
  cut() {
    this.socket.terminate();
  }

  close(reason: DisconnectReason) {
    // Set first, so that late messages, the socket's close event and offers still in work no
    // longer act on the room.
    this.isGone = true;
    if (reason !== DisconnectReason.CLIENT_INITIATED) {
      this.tell({ case: 'leave', value: { reason, action: Action.DISCONNECT } });
    }
    this.connection.close().catch(() => {});
    setTimeout(() => this.socket.terminate(), GOODBYE_MS);
  }
}
