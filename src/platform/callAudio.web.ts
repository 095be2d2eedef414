import type { RemoteTrack } from 'livekit-client';

const nothing = async () => {};

/** A browser has it all, and no modes to switch. */
export const setupWebRTC = nothing;
export const startCallAudio = nothing;
export const stopCallAudio = nothing;
export const playAloud = nothing;
export const startWatchAudio = nothing;
export const stopWatchAudio = nothing;

const playing = new Map<RemoteTrack, HTMLMediaElement>();
let output = { name: '', id: '' };

/** A browser plays sound only from an element. */
export function playTrack(track: RemoteTrack): void {
  if (track.kind !== 'audio' || playing.has(track)) return;
  const element = track.attach();
  playing.set(track, element);
  if (output.id) element.setSinkId(output.id).catch(() => {});
}

export function stopTrack(track: RemoteTrack): void {
  if (playing.delete(track)) track.detach();
}

async function outputs() {
  const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? [];
  return devices
    .filter(({ kind, label }) => kind === 'audiooutput' && label)
    .map(({ label, deviceId }) => ({ name: label, id: deviceId }));
}

/** By the names that the system gave them. */
export async function audioRoutes(): Promise<string[]> {
  try {
    return (await outputs()).map(({ name }) => name);
  } catch {
    return [];
  }
}

/** Answers whether the sound comes from there now. */
export async function selectAudioRoute(route: string): Promise<boolean> {
  try {
    const chosen = (await outputs()).find(({ name }) => name === route);
    if (!chosen) return false;
    await Promise.all([...playing.values()].map((element) => element.setSinkId(chosen.id)));
    output = chosen;
    return true;
  } catch {
    return false;
  }
}

export const currentAudioRoute = (): string | null => output.name || null;
