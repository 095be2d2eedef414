import { type TrackInfo, TrackSource, TrackType } from '@livekit/protocol';
import type { RtpPacket } from 'werift';

const KEY_FRAME_MS = 300;
const SPEAKING = 50;
const SILENT = 127;
/** 20 ms of silence, as Opus tells it. */
export const SILENCE = Buffer.from([0xf8, 0xff, 0xfe]);

export type Viewer = {
  /** The largest layer that is worth sending. None while it can't be seen. */
  enough: number | null;
  send: (packet: RtpPacket, layer: string) => void;
};

/** Sent all the same: after a long gap in its numbers, a stream can't be decrypted any more. */
function silenced(packet: RtpPacket) {
  const silent = packet.clone();
  silent.payload = SILENCE;
  return silent;
}

/**
 * Sound or pictures that somebody publishes. Pictures come in several sizes at once, each a layer: "q", "h" and "f",
 * from small to large.
 */
export class Track {
  readonly viewers = new Set<Viewer>();
  /** How each layer is asked for a picture that one can begin with. */
  readonly layers = new Map<string, () => void>();
  readonly kind: 'audio' | 'video';
  /** Whether nobody may hear it. */
  isHushed = () => false;
  private asked = new Map<string, number>();
  private loudness = 0;

  constructor(
    readonly info: TrackInfo,
    readonly ownerSid: string,
    private onLook: (layers: Set<number>) => void = () => {},
  ) {
    this.kind = info.type === TrackType.AUDIO ? 'audio' : 'video';
  }

  forward(packet: RtpPacket, layer: string) {
    const passed = this.kind === 'audio' && this.isHushed() ? silenced(packet) : packet;
    for (const viewer of this.viewers) viewer.send(passed, layer);
  }

  /** Which layers anybody looks at has changed. The smallest goes on as long as anybody does. */
  look() {
    const largest = Math.max(0, this.info.layers.length - 1);
    const looking = [...this.viewers].flatMap(({ enough }) =>
      enough === null ? [] : Math.min(enough, largest),
    );
    this.onLook(new Set(looking.length > 0 ? [0, ...looking] : []));
  }

  askKeyFrame(layer: string) {
    const now = Date.now();
    if (now - (this.asked.get(layer) ?? 0) < KEY_FRAME_MS) return;
    this.asked.set(layer, now);
    this.layers.get(layer)?.();
  }

  /** `level` goes from 0, as loud as can be, to 127. */
  hear(level: number) {
    if (this.isHushed()) return;
    if (level < SPEAKING && this.info.source === TrackSource.MICROPHONE && !this.info.muted) {
      this.loudness = Math.max(this.loudness, 1 - level / SILENT);
    }
  }

  /** How loud it was since the last time, from 0 to 1. */
  takeLoudness() {
    const { loudness } = this;
    this.loudness = 0;
    return loudness;
  }
}
