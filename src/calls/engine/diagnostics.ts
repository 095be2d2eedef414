import { reportError } from '@/core/device/errorReports';
import { audioSessionInfo } from '@/core/device/native';
import { audioEngineInfo, callKitAudioInfo } from '@/platform/systemCalls';
import { currentVisit } from './visit';

const MAX_LINES = 60;

let log: string[] = [];
let startedAt = Date.now();

/** Notes what happens in a call, for its diagnostics. */
export function diag(text: string): void {
  const seconds = ((Date.now() - startedAt) / 1000).toFixed(1);
  log = [...log, `${seconds}s ${text}`].slice(-MAX_LINES);
}

export function restartLog(): void {
  log = [];
  startedAt = Date.now();
}

export function reportCall(text: string): void {
  diag(`reported: ${text}`);
  reportError(new Error(`Call: ${text}`), 'call');
}

export const errorText = (error: unknown): string => (error instanceof Error ? error.message : String(error));

export type Fact = [label: string, value: string];

/** What helps to find out why somebody isn't heard or seen. */
export function callDiagnostics(): { rows: Fact[]; log: string[] } {
  const audio = Object.entries({ ...audioEngineInfo(), ...callKitAudioInfo() });
  const session = Object.entries(audioSessionInfo()).map(([key, value]): Fact => [`session ${key}`, value]);
  const room = currentVisit()?.room;
  return { rows: [...(room ? room.facts() : [['room', 'none'] satisfies Fact]), ...audio, ...session], log };
}
