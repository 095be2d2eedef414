/*
 * Plays a media server in memory: sets shared by the whole module hold the Rooms on their way in,
 * the Rooms inside, and the tracks whose device is open. Connecting, opening a device and
 * publishing each pass through reach, where a test can hold them or make them fail. Once inside,
 * Rooms of the same name find each other through the shared set and emit events on one another
 * directly. However a connection ends, it goes through end, which takes the Room out of the sets
 * and tells those who knew it.
 */
import { EventEmitter } from 'node:events';
import type { RoomEvent as Event, Room as RealRoom, Track as RealTrack } from 'livekit-client';
import { wait } from '@/core/wait';

/**
 * Stands in for the media rooms' client where there is neither a browser nor a phone: people meet, and publish tracks
 * without sound or picture. Tests hold back its steps, lose its connections, and see which devices are open.
 */
const { ConnectionQuality, ConnectionState, DisconnectReason, RoomEvent, Track, VideoPresets } =
  jest.requireActual<typeof import('livekit-client')>('livekit-client');

export { ConnectionQuality, ConnectionState, DisconnectReason, RoomEvent, Track, VideoPresets };

type Step = 'connect' | 'open' | 'publish';

/**
 * This and refused each work once: reach clears them as they take effect. There is one slot for
 * each, so a second holdAt before the first was reached replaces it, and the first promise then
 * never settles.
 */
let held: { step: Step; until: Promise<void>; reached: () => void } | undefined;
let refused: Step | undefined;
const arriving = new Set<Room>();
const inside = new Set<Room>();
const devices = new Set<OwnTrack>();

/** The next time that somebody gets there, they wait. Settles once they do, with the function that lets them go on. */
export function holdAt(step: Step): Promise<() => void> {
  return new Promise((resolve) => {
    let release = () => {};
    const until = new Promise<void>((done) => {
      release = done;
    });
    held = { step, until, reached: () => resolve(release) };
  });
}

/** The next one fails. */
export function refuse(step: Step) {
  refused = step;
}

/**
 * The hold comes before the refusal, so a test can hold a step, call refuse while it waits, then
 * release it and see that same step fail. held is cleared before the wait, so a second arrival at
 * the step isn't held along with the first.
 */
async function reach(step: Step) {
  await wait(1);
  if (held?.step === step) {
    const { until, reached } = held;
    held = undefined;
    reached();
    await until;
  }
  if (refused !== step) return;
  refused = undefined;
  throw new Error(`no ${step}`);
}

/** Who is in a room, and what they send there. */
export const present = () =>
  [...inside].map(({ localParticipant: me }) => [
    me.name,
    ...[...me.published.values()].map(({ source, isMuted }) => `${source}${isMuted ? ' muted' : ''}`),
  ]);

export const openDevices = () => [...devices].map(({ source }) => source);

/** The server, or the network, ends somebody's connection. */
export function lose(name: string, reason?: number) {
  for (const room of [...arriving, ...inside]) if (room.localParticipant.name === name) room.end(reason);
}

/**
 * Making one counts as opening its device, and only stop closes it again: a muted track still
 * shows in openDevices.
 */
class OwnTrack {
  readonly sid: string;
  constructor(
    readonly source: RealTrack.Source,
    public facing = '',
  ) {
    this.sid = `TR_${source}`;
    devices.add(this);
  }
  get kind() {
    return this.source === Track.Source.Microphone ? 'audio' : 'video';
  }
  get mediaStreamTrack() {
    return { enabled: true, readyState: 'live', getSettings: () => ({ facingMode: this.facing }) };
  }
  async restartTrack({ facingMode }: { facingMode: string }) {
    this.facing = facingMode;
  }
  stop() {
    devices.delete(this);
  }
}

class Publication {
  isMuted = false;
  constructor(
    readonly track: OwnTrack,
    private readonly tell: (event: Event, publication: Publication) => void,
  ) {}
  get source() {
    return this.track.source;
  }
  get videoTrack() {
    return this.track.kind === 'video' ? this.track : undefined;
  }
  async mute() {
    this.isMuted = true;
    this.tell(RoomEvent.TrackMuted, this);
  }
  async unmute() {
    this.isMuted = false;
    this.tell(RoomEvent.TrackUnmuted, this);
  }
}

class Person {
  identity = '';
  name = '';
  isSpeaking = false;
  published = new Map<string, Publication>();
  constructor(
    readonly room: Room,
    readonly isLocal: boolean,
  ) {}
  get audioTrackPublications() {
    return new Map([...this.published].filter(([, { track }]) => track.kind === 'audio'));
  }
  getTrackPublication = (source: string) => this.published.get(source);

  async createTracks({ audio, video }: { audio?: boolean; video?: { facingMode: string } }) {
    await reach('open');
    if (video) return [new OwnTrack(Track.Source.Camera, video.facingMode)];
    return audio ? [new OwnTrack(Track.Source.Microphone)] : [];
  }
  async publishTrack(track: OwnTrack) {
    await reach('publish');
    // Looked at after the wait, because the connection may end while publishing is held. The track
    // isn't in published by then, so end hasn't stopped it, and its device stays open until the
    // caller stops it.
    if (!inside.has(this.room)) throw new Error('not connected');
    this.published.set(track.source, new Publication(track, this.room.tellAll));
    this.room.tellAll(RoomEvent.LocalTrackPublished, this.published.get(track.source));
  }
  async unpublishTrack(track: OwnTrack) {
    track.stop();
    this.published.delete(track.source);
    this.room.tellAll(RoomEvent.LocalTrackUnpublished);
  }
}

export class Room extends EventEmitter {
  static getLocalDevices: typeof RealRoom.getLocalDevices = async () =>
    ['Front camera', 'Back camera'].map((label) => ({ label, deviceId: label }) as MediaDeviceInfo);

  localParticipant = new Person(this, true);
  remoteParticipants = new Map<string, Person>();
  private now = 'disconnected';
  private name = '';
  private isLeaving = false;

  get state() {
    return this.now;
  }
  set state(state) {
    this.now = state;
    this.emit(RoomEvent.ConnectionStateChanged, state);
  }

  async connect(_: string, token: string) {
    this.state = 'connecting';
    const { sub, name, video } = JSON.parse(atob(token.split('.')[1] ?? ''));
    // Set before the wait, so that lose can find a room by name while it is still arriving.
    this.localParticipant.name = name;
    arriving.add(this);
    // The client tells some things before it's in a room, where nobody has an identity yet.
    this.emit(RoomEvent.AudioPlaybackStatusChanged, true);
    try {
      await reach('connect');
      if (this.isLeaving) throw new Error('left');
    } catch (error) {
      this.end();
      throw error;
    }
    arriving.delete(this);
    this.localParticipant.identity = sub;
    this.name = video.room;
    // Whoever is inside under the same identity must go before the newcomer is entered below. The
    // others keep people by identity, so a later end of the old connection would delete the
    // newcomer's entry instead.
    for (const other of this.others()) {
      if (other.localParticipant.identity === sub) other.end(DisconnectReason.DUPLICATE_IDENTITY);
    }
    inside.add(this);
    this.state = 'connected';
    // The newcomer finds those already inside in its map and gets no event for them. They get both
    // the new entry and the event.
    for (const other of this.others()) {
      this.remoteParticipants.set(other.localParticipant.identity, other.localParticipant);
      other.remoteParticipants.set(sub, this.localParticipant);
      other.emit(RoomEvent.ParticipantConnected, this.localParticipant);
    }
  }

  async disconnect() {
    // While connect is still waiting, this flag makes it throw "left" once its wait is over, and
    // its own catch calls end. Only a room already inside is ended here, with a reason.
    this.isLeaving = true;
    await wait(1);
    if (this.state === 'connected') this.end(DisconnectReason.CLIENT_INITIATED);
  }

  /**
   * Somebody who never got in has an empty identity, which is in nobody's map, so the others hear
   * nothing of a failed connect.
   */
  end(reason?: number) {
    for (const { track } of this.localParticipant.published.values()) track.stop();
    arriving.delete(this);
    inside.delete(this);
    this.state = 'disconnected';
    const { identity } = this.localParticipant;
    for (const other of this.others()) {
      if (other.remoteParticipants.delete(identity)) {
        other.emit(RoomEvent.ParticipantDisconnected, this.localParticipant);
      }
    }
    this.emit(RoomEvent.Disconnected, reason);
  }

  /** Those who see each other's tracks come and go. */
  tellAll = (event: Event, publication?: Publication) => {
    // Only the person's own room gets the event itself; the others get ActiveSpeakersChanged with
    // an empty list, whatever happened. It is an arrow function because Publication keeps it as a
    // bare callback.
    this.emit(event, publication, this.localParticipant);
    for (const other of this.others()) other.emit(RoomEvent.ActiveSpeakersChanged, []);
  };

  private others = () => [...inside].filter((room) => room !== this && room.name === this.name);
}
