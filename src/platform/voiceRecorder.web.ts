import type { VoiceRecording } from './nativeModuleTypes';

type Recording = {
  recorder: MediaRecorder;
  stream: MediaStream;
  sound: AudioContext;
  meter: AnalyserNode;
  chunks: Blob[];
  startedAt: number;
};

let recording: Recording | null = null;
/** Counts starts and cancels, so that a microphone that opens too late is closed again. */
let attempt = 0;

export async function startVoice(): Promise<void> {
  cancelVoice();
  const mine = attempt;
  const stream = await openMicrophone();
  if (mine !== attempt) {
    close(stream);
    return;
  }
  const recorder = new MediaRecorder(stream);
  const sound = new AudioContext();
  const meter = sound.createAnalyser();
  // A tenth of a second, as often as the level is read.
  meter.fftSize = 4096;
  sound.createMediaStreamSource(stream).connect(meter);
  const chunks: Blob[] = [];
  recorder.ondataavailable = ({ data }) => chunks.push(data);
  recorder.start();
  recording = { recorder, stream, sound, meter, chunks, startedAt: Date.now() };
}

async function openMicrophone(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: true });
  } catch (error) {
    const denied = error instanceof DOMException && error.name === 'NotAllowedError';
    throw Object.assign(new Error('No microphone'), { code: denied ? 'ERR_MIC_DENIED' : 'ERR_MIC_BUSY' });
  }
}

const close = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

/** Ordinary speech reaches about a quarter of the full swing; that shows as full. */
const LOUD = 0.25;

export function voiceLevel(): number {
  if (!recording) return 0;
  const samples = new Float32Array(recording.meter.fftSize);
  recording.meter.getFloatTimeDomainData(samples);
  const power = samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length;
  return Math.min(1, Math.sqrt(power) / LOUD);
}

export async function stopVoice(): Promise<VoiceRecording | null> {
  const last = end();
  if (!last) return null;
  const { recorder, chunks, startedAt } = last;
  const durationMs = Date.now() - startedAt;
  // It has stopped by itself when the microphone was unplugged.
  if (recorder.state !== 'inactive') {
    await new Promise((resolve) => {
      recorder.onstop = resolve;
      recorder.stop();
    });
  }
  close(last.stream);
  const file = new Blob(chunks, { type: recorder.mimeType });
  if (file.size === 0) return null;
  return { uri: URL.createObjectURL(file), durationMs, mime: file.type, size: file.size };
}

export function cancelVoice(): void {
  const last = end();
  if (last) close(last.stream);
}

function end(): Recording | null {
  attempt += 1;
  const last = recording;
  recording = null;
  last?.sound.close();
  return last;
}
