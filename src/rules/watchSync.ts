import type { PlayerReport, WatchState } from './watchState';

/** How far a running player may be from the shared video before it's moved. */
export const WATCH_DRIFT_SEC = 1.2;

/** How near its end a video counts as over; a player that says so itself is believed a little earlier. */
export const END_SEC = 0.25;
const PLAYER_END_SEC = 2;

/** After so many tries to play, the player is muted, since browsers start only silent videos by themselves. */
const TRIES_UNTIL_MUTED = 3;
const TRIES_UNTIL_BLOCKED = 8;

/** What the sync remembers of one video in one player. Times are this device's. */
export type SyncMemory = {
  lastSeekAt: number;
  /** Of the last play or pause. */
  lastPlayAt: number;
  /** Since the player last ran. */
  playTries: number;
  mutedForAutoplay: boolean;
  /** The player's time at the step before, -1 before the first. */
  lastTime: number;
  heardSound: boolean;
  lastMoving: boolean;
  /** Somebody just did something: the next step acts at once and more exactly. */
  force: boolean;
};

export type SyncCommand =
  { cmd: 'pause' } | { cmd: 'play' } | { cmd: 'seek'; to: number } | { cmd: 'volume'; muted: true };

/** "blocked": the player won't start by itself and needs a tap. */
export type SyncStatus = 'paused' | 'sync' | 'catching' | 'blocked' | 'ended';

export type SyncResult = { commands: SyncCommand[]; status: SyncStatus };

export const newSyncMemory = (): SyncMemory => ({
  lastSeekAt: 0,
  lastPlayAt: 0,
  playTries: 0,
  mutedForAutoplay: false,
  lastTime: -1,
  heardSound: false,
  lastMoving: false,
  force: false,
});

/** Called for every change of the shared state, so that the next step follows it at once. */
export function noteWatchChange(memory: SyncMemory, state: Pick<WatchState, 'last'> | null) {
  memory.lastSeekAt = 0;
  memory.lastPlayAt = 0;
  const action = state?.last?.action ?? '';
  memory.force = ['seek', 'back', 'forward', 'play', 'pause', 'ended'].includes(action);
}

export type Playback = Pick<WatchState, 'position' | 'at' | 'playing' | 'durationSec'>;

/** Where the shared video stands, in seconds. */
export function watchPositionAt(state: Playback, serverTime: number) {
  const elapsed = state.playing ? Math.max(serverTime - state.at, 0) / 1000 : 0;
  return Math.min(Math.max(state.position + elapsed, 0), state.durationSec || Number.POSITIVE_INFINITY);
}

/**
 * Compares the player with the shared video and says what to send it. Called twice a second; the memory
 * is changed in place and keeps the commands from piling up while the player is still at the last one.
 */
export function watchSyncStep(
  state: Playback & Pick<WatchState, 'live'>,
  serverTime: number,
  report: PlayerReport,
  memory: SyncMemory,
  now: number,
  { neverMute = false } = {},
): SyncResult {
  const running = noteReport(memory, report);
  const step = new Step(report, memory, now, running, neverMute);
  const status = state.live ? followLive(step, state.playing) : followVideo(step, state, serverTime);
  return { commands: step.commands, status };
}

/** Whether the player runs. Some report "buffering" or nothing new while their time moves on. */
function noteReport(memory: SyncMemory, { state, time, muted }: PlayerReport) {
  const held = state === 'paused' || state === 'ended';
  const advance = time - memory.lastTime;
  const moving =
    advance === 0 ? memory.lastMoving && !held : memory.lastTime >= 0 && advance > 0.15 && advance < 3;
  memory.lastTime = time;
  memory.lastMoving = moving;
  const running = state === 'playing' || (moving && !held);
  if (running && !muted) memory.heardSound = true;
  return running;
}

class Step {
  readonly commands: SyncCommand[] = [];
  readonly forced: boolean;

  constructor(
    readonly report: PlayerReport,
    readonly memory: SyncMemory,
    readonly now: number,
    readonly running: boolean,
    readonly neverMute: boolean,
  ) {
    this.forced = memory.force;
    memory.force = false;
  }

  get started() {
    return this.report.state !== 'unstarted' || this.report.time > 0.5;
  }

  playedBefore(ms: number) {
    return this.forced || this.now - this.memory.lastPlayAt > ms;
  }

  soughtBefore(ms: number) {
    return this.now - this.memory.lastSeekAt > ms;
  }

  seek(to: number) {
    this.commands.push({ cmd: 'seek', to });
    this.memory.lastSeekAt = this.now;
  }

  pause() {
    if (!this.playedBefore(1000)) return;
    this.commands.push({ cmd: 'pause' });
    this.memory.lastPlayAt = this.now;
  }

  play() {
    this.commands.push({ cmd: 'play' });
    this.memory.lastPlayAt = this.now;
  }

  /** Only a player that was never heard may be muted: muting one that was would be noticed. */
  private get mayNeedMuting() {
    const { playTries, heardSound } = this.memory;
    return playTries >= TRIES_UNTIL_MUTED && !this.neverMute && !heardSound;
  }

  tryPlay() {
    this.memory.playTries++;
    if (this.mayNeedMuting && !this.memory.mutedForAutoplay) {
      this.memory.mutedForAutoplay = true;
      this.commands.push({ cmd: 'volume', muted: true });
    }
    this.play();
  }

  get startStatus(): SyncStatus {
    const blocked =
      (this.mayNeedMuting && !this.report.muted) || this.memory.playTries >= TRIES_UNTIL_BLOCKED;
    return blocked ? 'blocked' : 'catching';
  }
}

function followLive(step: Step, playing: boolean): SyncStatus {
  const { report, memory, running } = step;
  if (!playing) {
    if (report.state !== 'paused' && report.state !== 'ended') step.pause();
  } else if (!running && report.state !== 'buffering' && step.playedBefore(1500)) {
    step.tryPlay();
  }
  if (running || !playing) memory.playTries = 0;
  if (!playing) return 'paused';
  return running ? 'sync' : step.startStatus;
}

function followVideo(step: Step, state: Playback, serverTime: number): SyncStatus {
  const { report, memory } = step;
  const known = state.durationSec ?? report.duration;
  const duration = known > 0 ? known : Number.POSITIVE_INFINITY;
  const shared = watchPositionAt(state, serverTime);
  const target = Math.min(shared, duration);
  const endMargin = report.state === 'ended' ? PLAYER_END_SEC : END_SEC;

  if (target >= duration - endMargin) {
    memory.playTries = 0;
    const runsOut = step.running && report.time >= duration - 2.5 && shared < duration + 3;
    if (!isStopped(report) && !runsOut) step.pause();
    return 'ended';
  }
  if (state.playing) return keepPlaying(step, target);
  memory.playTries = 0;
  holdAt(step, target);
  return 'paused';
}

const isStopped = ({ state }: PlayerReport) => state === 'paused' || state === 'ended' || state === 'cued';

function holdAt(step: Step, target: number) {
  const { report, forced } = step;
  if (!isStopped(report)) step.pause();
  const isOff = Math.abs(report.time - target) > (forced ? 0.3 : 0.5);
  if (!isOff || !step.started || !(forced || step.soughtBefore(1000))) return;
  step.seek(target);
  // A seek sets these two playing.
  if (report.state === 'ended' || report.state === 'cued') step.commands.push({ cmd: 'pause' });
}

function keepPlaying(step: Step, target: number): SyncStatus {
  const { report, memory, running } = step;
  const drift = report.time - target;
  const isFarOff = Math.abs(drift) > WATCH_DRIFT_SEC;

  if (step.forced && step.started && Math.abs(drift) > 0.3) {
    step.seek(target + 0.2);
    if (!running) step.play();
    return 'catching';
  }
  if (running) {
    memory.playTries = 0;
    // A player that lags loses more time while it seeks.
    if (isFarOff && step.soughtBefore(2500)) step.seek(drift < 0 ? target + 0.4 : target);
    return isFarOff ? 'catching' : 'sync';
  }
  if (report.state === 'buffering') {
    if (Math.abs(drift) > 5 && step.soughtBefore(4000)) step.seek(target);
    return 'catching';
  }
  if (step.playedBefore(1500)) {
    if (isFarOff && step.started) step.seek(target);
    step.tryPlay();
  }
  return step.startStatus;
}

/** The server's time, judged from the answers and events that carry it. */
export class ServerClock {
  private offset: number | null = null;
  private setAt = 0;

  /** `sentAt` is when the request went out; an event has none. */
  note(serverTime: number, sentAt?: number) {
    const now = Date.now();
    const offset = serverTime - (sentAt === undefined ? now : (sentAt + now) / 2);
    // The largest offset comes from the message that was least delayed.
    if (this.offset !== null && offset <= this.offset && now - this.setAt <= 60_000) return;
    this.offset = offset;
    this.setAt = now;
  }

  /** At a time of this device's own clock. */
  now(here = Date.now()) {
    return here + (this.offset ?? 0);
  }
}
