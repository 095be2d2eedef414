/*
 * Plays filmed people into a room as if they were clients. A timer in Recorded drives one Strip
 * for each published track, and a Strip wraps whatever frames are due into RTP packets and
 * forwards them through its Track. act merges new wishes into the part played so far and publishes
 * or withdraws tracks to match. The room learns of each such change through publish, unpublish or
 * changed, and ends the playing through close.
 */
import {
  type DisconnectReason,
  ParticipantInfo,
  ParticipantInfo_State as Presence,
  TrackInfo,
  TrackSource,
  TrackType,
} from '@livekit/protocol';
import { RtpHeader, RtpPacket } from 'werift';
import { callerFilm, type Film, type Frame, screenFilm } from './films';
import { type Member, newSid, type Room } from './room';
import { SILENCE, Track } from './track';

/** What a recorded person does in a room. */
export type Part = {
  /** Whether they say something now and then, or only listen. */
  speaks?: boolean;
  muted?: boolean;
  camera?: boolean;
  screen?: boolean;
};

const TICK_MS = 20;
const PIECE = 1100;
const QUIET = 127;
const TALK = 30;

/** One track of a film, sent again and again at its own pace. */
class Strip {
  private sequence = 0;
  private picture = 0;
  private next = 0;
  private round = 0;
  private readonly startedAt = Date.now();

  constructor(
    readonly track: Track,
    private frames: Frame[],
    private length: number,
  ) {}

  /**
   * Sends everything that has fallen due since the last call, so a late tick is made up for and
   * the pace follows the clock, not the timer. Without frames it returns at once.
   */
  play(now: number, speaks: boolean) {
    for (;;) {
      const frame = this.frames[this.next];
      // Time goes on across rounds: with a length of 5000, a frame at 40 in round 2 is due 10040
      // ms after the start. RTP timestamps therefore don't jump back when the film begins again.
      const at = this.round * this.length + (frame?.at ?? 0);
      if (!frame || this.startedAt + at > now) return;
      // RTP counts video in 90 ticks a millisecond and Opus in 48, so 1000 ms become 90000 or
      // 48000.
      if (this.track.kind === 'video') this.show(frame.data, Math.round(at * 90));
      else this.say(speaks ? frame.data : SILENCE, Math.round(at * 48));
      this.next = (this.next + 1) % this.frames.length;
      if (this.next === 0) this.round++;
    }
  }

  private say(data: Buffer, timestamp: number) {
    const isSilent = this.track.info.muted || data.length <= SILENCE.length;
    this.track.hear(isSilent ? QUIET : TALK);
    // A muted microphone still sends a packet for each frame, so the stream and its numbering run
    // on without a gap.
    this.send(this.track.info.muted ? SILENCE : data, timestamp, true);
  }

  /** A picture is cut into pieces, each behind its number. */
  private show(data: Buffer, timestamp: number) {
    // The picture number has 15 bits and goes from 32767 back to 0.
    this.picture = (this.picture + 1) & 0x7fff;
    for (let from = 0; from < data.length; from += PIECE) {
      // This is the VP8 payload descriptor. Only the first piece carries the start bit, hence 0x90
      // instead of 0x80. The picture number follows in two bytes: 300 gives 0x81 and 0x2c.
      const head = Buffer.from([
        from === 0 ? 0x90 : 0x80,
        0x80,
        0x80 | (this.picture >> 8),
        this.picture & 0xff,
      ]);
      // 2500 bytes make pieces of 1100, 1100 and 300, and only the last has the marker that ends
      // the picture.
      const end = from + PIECE;
      this.send(Buffer.concat([head, data.subarray(from, end)]), timestamp, end >= data.length);
    }
  }

  private send(payload: Buffer, timestamp: number, marker: boolean) {
    this.sequence = (this.sequence + 1) & 0xffff;
    const header = new RtpHeader({ sequenceNumber: this.sequence, timestamp: timestamp >>> 0, marker });
    this.track.forward(new RtpPacket(header, payload), '');
  }
}

type Films = { caller: Film; screen: Film };

export async function filmsOf(username: string): Promise<Films> {
  return { caller: await callerFilm(username), screen: await screenFilm() };
}

/** Somebody who needs no client of their own: they were filmed once. */
export class Recorded implements Member {
  readonly isRecorded = true;
  readonly isReached = true;
  readonly tracks = new Map<string, Track>();
  readonly info: ParticipantInfo;
  private strips = new Map<TrackSource, Strip>();
  private part: Part = {};
  private timer = setInterval(() => this.play(), TICK_MS);

  constructor(
    private room: Room,
    person: { id: string; displayName: string },
    private films: Films,
  ) {
    // The info must be there before room.enter, which reads the identity from it.
    this.info = new ParticipantInfo({
      sid: newSid('PA'),
      identity: person.id,
      name: person.displayName,
      state: Presence.ACTIVE,
      isPublisher: true,
    });
    room.enter(this);
    room.changed(this);
  }

  act(part: Part) {
    // Merging keeps what was set before: after `camera`, a later call with only `muted` leaves the
    // camera on.
    Object.assign(this.part, part);
    const { caller, screen } = this.films;
    const microphone = this.show(TrackSource.MICROPHONE, caller, true);
    this.show(TrackSource.CAMERA, caller, !!this.part.camera);
    this.show(TrackSource.SCREEN_SHARE, screen, !!this.part.screen);
    // Nothing is announced when the mute stays as it was.
    if (!microphone || microphone.info.muted === !!this.part.muted) return;
    microphone.info.muted = !!this.part.muted;
    this.room.changed(this);
  }

  private show(source: TrackSource, film: Film, isWanted: boolean) {
    const strip = this.strips.get(source);
    if (strip && !isWanted) {
      this.strips.delete(source);
      this.room.unpublish(this, strip.track);
    }
    if (strip || !isWanted) return strip?.track;
    const isSound = source === TrackSource.MICROPHONE;
    const { width, height } = film;
    const info = new TrackInfo({
      sid: newSid('TR'),
      source,
      ...(isSound
        ? { type: TrackType.AUDIO, mimeType: 'audio/opus', disableRed: true }
        : { type: TrackType.VIDEO, mimeType: 'video/VP8', width, height }),
    });
    const track = new Track(info, this.info.sid);
    this.strips.set(source, new Strip(track, isSound ? film.sound : film.pictures, film.length));
    this.room.publish(this, track);
    return track;
  }

  private play() {
    for (const strip of this.strips.values()) strip.play(Date.now(), this.part.speaks !== false);
  }

  tell() {}
  look() {}
  cut() {}
  close(_: DisconnectReason) {
    // Without this the timer would keep sending frames for somebody who has left.
    clearInterval(this.timer);
  }
}
