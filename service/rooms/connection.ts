import {
  MediaStream,
  type MediaStreamTrack,
  RTCPeerConnection,
  RTCRtpCodecParameters,
  RTCRtpHeaderExtensionParameters,
  type RTCRtpTransceiver,
  RTP_EXTENSION_URI,
} from 'werift';
import { Section } from './section';
import type { Track } from './track';

const extensions = (...names: (keyof typeof RTP_EXTENSION_URI)[]) =>
  names.map((name) => new RTCRtpHeaderExtensionParameters({ uri: RTP_EXTENSION_URI[name] }));

const CODECS = {
  audio: [
    new RTCRtpCodecParameters({
      mimeType: 'audio/opus',
      clockRate: 48_000,
      channels: 2,
      rtcpFeedback: [{ type: 'transport-cc' }],
    }),
  ],
  video: [
    new RTCRtpCodecParameters({
      mimeType: 'video/VP8',
      clockRate: 90_000,
      rtcpFeedback: [{ type: 'nack' }, { type: 'nack', parameter: 'pli' }, { type: 'transport-cc' }],
    }),
    new RTCRtpCodecParameters({ mimeType: 'video/rtx', clockRate: 90_000 }),
  ],
};

/** The way of sound and pictures to one client and back. Only the client ever offers a change of it. */
export class Connection {
  private peer = new RTCPeerConnection({
    codecs: CODECS,
    headerExtensions: {
      audio: extensions('sdesMid', 'transportWideCC', 'audioLevelIndication'),
      video: extensions('sdesMid', 'sdesRTPStreamID', 'repairedRtpStreamId', 'transportWideCC'),
    },
    // As a full agent, some connections that were taken up again stayed dead.
    iceLite: true,
    iceServers: [],
    iceUseDefaultStunServer: false,
    iceUseIpv6: false,
    iceUseTcp: false,
    bundlePolicy: 'max-bundle',
  });
  private sections = new Map<RTCRtpTransceiver, Section>();
  private received = new Map<RTCRtpTransceiver, Track>();
  private heard = new WeakSet<MediaStreamTrack>();

  constructor(onConnected: () => void) {
    this.peer.connectionStateChange.subscribe((state) => {
      if (state === 'connected') onConnected();
    });
  }

  addCandidate = (init: string) => this.peer.addIceCandidate(JSON.parse(init));

  /** Takes the client's offer, and answers what came and went of its own tracks. */
  async take(sdp: string, announced: Map<string, Track>) {
    await this.peer.setRemoteDescription({ type: 'offer', sdp });
    const came: Track[] = [];
    const gone: Track[] = [];
    for (const transceiver of this.peer.getTransceivers()) {
      const { offerDirection, receiver } = transceiver;
      const before = this.received.get(transceiver);
      const isSent = offerDirection === 'recvonly' || offerDirection === 'sendrecv';
      const now = isSent ? announced.get(receiver.remoteTrackId ?? '') : undefined;
      if (now === before) continue;
      if (before) gone.push(before);
      if (now) {
        came.push(now);
        this.received.set(transceiver, now);
      } else this.received.delete(transceiver);
    }
    return { came, gone };
  }

  /** Gives each wanted track a section of its own, as far as the client has offered any. */
  async answer(wanted: Track[]) {
    const served = this.served();
    for (const transceiver of this.peer.getTransceivers()) {
      if (transceiver.offerDirection !== 'sendonly') {
        if (this.received.has(transceiver)) transceiver.setDirection('recvonly');
        continue;
      }
      const section = this.sections.get(transceiver) ?? new Section(transceiver.sender);
      this.sections.set(transceiver, section);
      // The client notices a new track only where there was none before.
      const next = section.track
        ? wanted.find((track) => track === section.track)
        : wanted.find((track) => !served.includes(track) && track.kind === transceiver.kind);
      section.carry(next ?? null);
      if (next) {
        served.push(next);
        transceiver.sender.setStreams([new MediaStream({ id: `${next.ownerSid}|${next.info.sid}` })]);
      }
      transceiver.setDirection(next ? 'sendonly' : 'inactive');
    }
    await this.peer.setLocalDescription(await this.peer.createAnswer());
    this.listen();
    const midToTrackId: Record<string, string> = {};
    for (const [{ mid }, { track }] of this.sections) if (mid && track) midToTrackId[mid] = track.info.sid;
    return { sdp: this.peer.localDescription?.sdp ?? '', midToTrackId };
  }

  /** How many more sections it takes until everything wanted has one. Null when nothing has to change. */
  missing(wanted: Track[]) {
    const served = this.served();
    const waiting = wanted.filter((track) => !served.includes(track));
    if (waiting.length === 0 && served.every((track) => wanted.includes(track))) return null;
    const more = (kind: Track['kind']) => {
      const free = this.peer
        .getTransceivers()
        .filter(
          (one) => one.kind === kind && one.offerDirection === 'sendonly' && !this.sections.get(one)?.track,
        );
      return Math.max(0, waiting.filter((track) => track.kind === kind).length - free.length);
    };
    return { numAudios: more('audio'), numVideos: more('video') };
  }

  sectionOf = (sid: string) => [...this.sections.values()].find(({ track }) => track?.info.sid === sid);

  private served = () => [...this.sections.values()].flatMap(({ track }) => track ?? []);

  /** Each layer of a camera is a track of its own here, and not all of them are announced. */
  private listen() {
    for (const [transceiver] of this.received) {
      for (const layer of transceiver.receiver.tracks) {
        if (this.heard.has(layer)) continue;
        this.heard.add(layer);
        const rid = layer.rid ?? '';
        let ssrc = 0;
        const askKeyFrame = () => transceiver.receiver.sendRtcpPLI(ssrc);
        layer.onReceiveRtp.subscribe((packet, about) => {
          const track = this.received.get(transceiver);
          if (!track) return;
          // The layers' own numbers are never filled in.
          ssrc = packet.header.ssrc;
          track.layers.set(rid, askKeyFrame);
          const loudness = about?.[RTP_EXTENSION_URI.audioLevelIndication] as { level: number } | undefined;
          if (loudness) track.hear(loudness.level);
          track.forward(packet, rid);
        });
      }
    }
  }

  close() {
    for (const section of this.sections.values()) section.carry(null);
    return this.peer.close();
  }
}
