import type { RTCRtpSender, RtpPacket } from 'werift';
import type { Track, Viewer } from './track';
import { type PictureNumbers, readNumbers, shiftNumbers, startsKeyFrame } from './vp8';

const SILENT_MS = 1500;
/** Steps of a stream's clock in a millisecond. */
const PACE = { audio: 48, video: 90 };
/** From small to large. */
const LAYERS = ['q', 'h', 'f'];
const LARGEST = LAYERS.length - 1;

/**
 * A place in somebody's connection that carries one track to them, and later another. For the client it stays one
 * stream: whatever comes through it, its numbers and times have to run on.
 */
export class Section implements Viewer {
  track: Track | null = null;
  private layer: string | null = null;
  private lastAt = 0;
  private last: PictureNumbers = { picture: 0, layer: 0 };
  private shift: PictureNumbers = { picture: 0, layer: 0 };
  enough: number | null = LARGEST;

  constructor(private sender: RTCRtpSender) {
    sender.onKeyFrameRequest.subscribe(() => {
      if (this.layer !== null) this.track?.askKeyFrame(this.layer);
    });
  }

  carry(track: Track | null) {
    if (track === this.track) return;
    this.track?.viewers.delete(this);
    this.track?.look();
    this.track = track;
    this.layer = null;
    this.enough = LARGEST;
    track?.viewers.add(this);
    track?.look();
  }

  /** What the viewer has room for: nothing while it's out of sight. */
  fit({ disabled, width, height }: { disabled: boolean; width: number; height: number }) {
    const layers = this.track?.info.layers ?? [];
    const fitting = width ? layers.findIndex((layer) => layer.width >= width && layer.height >= height) : -1;
    if (this.enough === null) this.layer = null;
    this.enough = disabled ? null : fitting < 0 ? LARGEST : fitting;
    this.track?.look();
  }

  /** Larger is better, up to what the viewer has room for. */
  private worth(layer: string) {
    const rank = Math.max(0, LAYERS.indexOf(layer));
    return rank <= (this.enough ?? 0) ? rank : -rank;
  }

  send(packet: RtpPacket, layer: string) {
    if (this.enough === null || !this.track) return;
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
  }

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
