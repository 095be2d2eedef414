/*
 * Keeps who is in one media room and tells each of them about the others. Joining, publishing and
 * leaving all end in an `update` to the other members, and a change of tracks also makes them look
 * again at what they can receive. The owner of the room hears through the listeners when somebody
 * is away, when screen sharing changes and when the room is empty. Two timers report speakers and
 * connection quality from the first entry until the room closes.
 */
import { randomBytes } from 'node:crypto';
import {
  ConnectionQuality,
  DisconnectReason,
  type ParticipantInfo,
  ParticipantInfo_State as Presence,
  Room as RoomInfo,
  type SignalResponse,
  TrackSource,
} from '@livekit/protocol';
import type { Track } from './track';

/** Clients tell people from tracks by how these begin. */
export const newSid = (kind: 'RM' | 'PA' | 'TR') => `${kind}_${randomBytes(6).toString('hex')}`;

/** What the server says to a client. */
export type News = NonNullable<NonNullable<ConstructorParameters<typeof SignalResponse>[0]>['message']>;

/** Somebody in a room: with a client of their own, or recorded. */
export type Member = {
  info: ParticipantInfo;
  /** What they publish, by its sid. */
  tracks: Map<string, Track>;
  isRecorded: boolean;
  /** Whether news would reach them now. */
  isReached: boolean;
  tell: (news: News) => void;
  /** What there is to hear and see has changed. */
  look: () => void;
  close: (reason: DisconnectReason) => void;
  /** Their network breaks. */
  cut: () => void;
};

type Listeners = {
  /** Somebody can't be reached, or has gone. They may come again. */
  onAway: (userId: string) => void;
  onEmpty: () => void;
  /** Others than before show their screens. */
  onSharing: () => void;
  /** Whether nobody may hear somebody. */
  isHushed: (userId: string) => boolean;
};

const SPEAKERS_MS = 400;
const QUALITY_MS = 5000;

const showsScreen = ({ tracks }: Member) =>
  [...tracks.values()].some(({ info }) => info.source === TrackSource.SCREEN_SHARE);

export class Room {
  readonly info: RoomInfo;
  readonly members = new Map<string, Member>();
  /** Who shows their screen. */
  sharing: string[] = [];
  private speaking = new Set<string>();
  private timers: ReturnType<typeof setInterval>[] = [];

  constructor(
    name: string,
    private listeners: Listeners,
  ) {
    this.info = new RoomInfo({ sid: newSid('RM'), name });
  }

  others = (me: Member) => [...this.members.values()].filter((one) => one !== me);

  /** Whoever is here already, on another device, has to go. */
  enter(member: Member) {
    const { identity } = member.info;
    const older = this.members.get(identity);
    // The older member is taken out before being dismissed and the new one put in only afterwards,
    // so the newcomer isn't told that their own identity has disconnected.
    this.members.delete(identity);
    if (older) this.dismiss(older, DisconnectReason.DUPLICATE_IDENTITY);
    this.members.set(identity, member);
    // The timers start with the first entry. close empties the list, so a later entry would start
    // them again.
    if (this.timers.length > 0) return;
    this.timers = [
      setInterval(() => this.tellSpeakers(), SPEAKERS_MS),
      setInterval(() => this.tellQuality(), QUALITY_MS),
    ];
  }

  /** Tells the others what they should know of somebody. */
  changed(member: Member) {
    const { info } = member;
    info.version++;
    // The list is rebuilt from the member's map, so changes have to be made there: whatever is
    // written to info.tracks directly is lost here.
    info.tracks = [...member.tracks.values()].map((track) => track.info);
    for (const other of this.others(member)) {
      other.tell({ case: 'update', value: { participants: [info] } });
    }
  }

  publish(member: Member, track: Track) {
    // Asks the listeners at each call instead of storing an answer, so a mute can be set or lifted
    // without publishing the track again.
    track.isHushed = () => this.listeners.isHushed(member.info.identity);
    member.tracks.set(track.info.sid, track);
    this.tracksChanged(member);
  }

  unpublish(member: Member, track: Track) {
    // A track that is already gone causes no news.
    if (member.tracks.delete(track.info.sid)) this.tracksChanged(member);
  }

  private tracksChanged(member: Member) {
    this.changed(member);
    for (const other of this.others(member)) other.look();
    const before = this.sharing.join();
    this.sharing = [...this.members.values()].filter(showsScreen).map(({ info }) => info.identity);
    // Fires only when the list of sharers differs: turning on a camera while one person shares
    // leaves the list, and the listener, alone.
    if (this.sharing.join() !== before) this.listeners.onSharing();
  }

  missing(member: Member) {
    // A connection that was replaced by another device may report its loss late. It is no longer
    // the one in the map, so the person doesn't count as away.
    if (this.members.get(member.info.identity) === member) this.listeners.onAway(member.info.identity);
  }

  remove(userId: string, reason = DisconnectReason.PARTICIPANT_REMOVED) {
    const member = this.members.get(userId);
    if (!member) return;
    // Taken out first, so that the update and the list of sharers made in dismiss no longer count
    // them in.
    this.members.delete(userId);
    this.dismiss(member, reason);
    if (!member.isRecorded) this.listeners.onAway(userId);
    if (this.members.size === 0) this.close();
  }

  private close() {
    for (const timer of this.timers.splice(0)) clearInterval(timer);
    this.listeners.onEmpty();
  }

  private dismiss(member: Member, disconnectReason: DisconnectReason) {
    // The order matters: tracks and state are changed first, so the others get an update with no
    // tracks and the state DISCONNECTED, and the member's own connection closes last.
    member.tracks.clear();
    Object.assign(member.info, { state: Presence.DISCONNECTED, disconnectReason });
    this.tracksChanged(member);
    member.close(disconnectReason);
  }

  end(reason = DisconnectReason.ROOM_DELETED) {
    // Goes through a copy of the keys, as remove deletes from the map. Removing the last member
    // closes the room already, so onEmpty can be called twice and has to bear that; the close
    // below serves a room that was empty from the start.
    for (const userId of [...this.members.keys()]) this.remove(userId, reason);
    this.close();
  }

  /** Somebody's network breaks. Whoever is forgotten, too, comes back as if for the first time. */
  cut(userId: string, isForgotten = false) {
    const member = this.members.get(userId);
    member?.cut();
    if (isForgotten) this.remove(userId, DisconnectReason.SIGNAL_CLOSE);
  }

  people = () =>
    [...this.members.values()].map(({ info, tracks, isRecorded, isReached }) => ({
      userId: info.identity,
      isRecorded,
      isReached,
      publishes: [...tracks.values()].map((track) => ({
        what: TrackSource[track.info.source]?.toLowerCase().replace('_', ' '),
        muted: track.info.muted,
      })),
    }));

  private tellSpeakers() {
    const heard = new Map<string, number>();
    for (const { info, tracks } of this.members.values()) {
      const level = Math.max(0, ...[...tracks.values()].map((track) => track.takeLoudness()));
      if (level > 0) heard.set(info.sid, level);
    }
    // Whoever spoke in the last round but not in this one is reported once more, with level 0. If
    // A and B spoke and now only A does, B is sent as inactive now and left out of the next round.
    const silent = [...this.speaking].filter((one) => !heard.has(one));
    const speakers = [
      ...[...heard].map(([sid, level]) => ({ sid, level, active: true })),
      ...silent.map((sid) => ({ sid, level: 0, active: false })),
    ];
    this.speaking = new Set(heard.keys());
    if (speakers.length === 0) return;
    for (const member of this.members.values()) {
      member.tell({ case: 'speakersChanged', value: { speakers } });
    }
  }

  private tellQuality() {
    const updates = [...this.members.values()].map(({ info, isReached }) => ({
      participantSid: info.sid,
      quality: isReached ? ConnectionQuality.EXCELLENT : ConnectionQuality.LOST,
      score: isReached ? 5 : 0,
    }));
    for (const member of this.members.values()) {
      member.tell({ case: 'connectionQuality', value: { updates } });
    }
  }
}
