import type { RTCRtpSender, RtpPacket } from 'werift';
import type { Track } from './track';
import { type PictureNumbers, readNumbers, shiftNumbers, startsKeyFrame } from './vp8';

const SILENT_MS = 1500;
/** Steps of a stream's clock in a millisecond. */
const PACE = { audio: 48, video: 90 };
const RANKS = ['q', 'h', 'f'];

/**
 * A place in somebody's connection that carries one track to them, and later another. For the client it stays one
 * stream: whatever comes through it, its numbers and times have to run on.
 */
export class Section {
  track: Track | null = null;
  private layer: string | null = null;
  private lastAt = 0;
  private last: PictureNumbers = { picture: 0, layer: 0 };
  private shift: PictureNumbers = { picture: 0, layer: 0 };
  private isPaused = false;
  /** The largest layer that is worth sending. */
  private enough = RANKS.length;

  constructor(private sender: RTCRtpSender) {
    sender.onKeyFrameRequest.subscribe(() => {
      if (this.layer !== null) this.track?.askKeyFrame(this.layer);
    });
  }

  carry(track: Track | null) {
    if (track === this.track) return;
    this.track?.viewers.delete(this.send);
    this.track = track;
    this.layer = null;
    this.isPaused = false;
    this.enough = RANKS.length;
    track?.viewers.add(this.send);
  }

  /** What the viewer has room for: nothing while it's out of sight. */
  set({ disabled, width }: { disabled: boolean; width: number }) {
    if (this.isPaused && !disabled) this.layer = null;
    this.isPaused = disabled;
    const sizes = this.track?.info.layers.map((layer) => layer.width).sort((a, b) => a - b) ?? [];
    const fitting = sizes.findIndex((size) => size >= width);
    this.enough = width === 0 || fitting < 0 ? RANKS.length : fitting;
  }

  private worth(layer: string) {
    const rank = Math.max(0, RANKS.indexOf(layer));
    return rank <= this.enough ? rank : -rank;
  }

  private send = (packet: RtpPacket, layer: string) => {
    if (this.isPaused || !this.track) return;
    const { kind } = this.sender;
    const now = Date.now();
    if (layer !== this.layer) {
      const isSilent = this.layer === null || now - this.lastAt > SILENT_MS;
      if (!isSilent && this.worth(layer) <= this.worth(this.layer ?? '')) return;
      if (kind === 'video' && !startsKeyFrame(packet.payload)) return this.track.askKeyFrame(layer);
      this.take(packet, layer, now);
    }
    const copy = packet.clone();
    // They are numbered as its sender agreed with us, and would win over what was agreed here.
    copy.header.extensions = [];
    if (kind === 'video' && packet.payload.length > 0) {
      copy.payload = shiftNumbers(packet.payload, this.shift);
      this.last = readNumbers(copy.payload);
    }
    this.lastAt = now;
    this.sender.sendRtp(copy).catch(() => {});
  };

  /** Another stream goes on where the last one ended. */
  private take({ header, payload }: RtpPacket, layer: string, now: number) {
    this.layer = layer;
    if (this.lastAt > 0) {
      const step = Math.max(1, Math.round((now - this.lastAt) * PACE[this.sender.kind as 'audio' | 'video']));
      this.sender.replaceRTP(header, false, step);
    }
    if (this.sender.kind !== 'video') return;
    const first = readNumbers(payload);
    this.shift = {
      picture: this.last.picture + 1 - first.picture,
      layer: this.last.layer + 1 - first.layer,
    };
  }
}
