import { isSame } from '@/core/keepSame';
import type { WatchState } from '@/core/records';
import { isObject, type PlayerDiag, type PlayerReport, watchDiagText, watchErrorText } from '@/rules';
import {
  newSyncMemory,
  noteWatchChange,
  type SyncCommand,
  type SyncStatus,
  watchPositionAt,
  watchSyncStep,
} from '@/rules/watchSync';
import { reportWatch, watchClock } from './watchStore';

/** What the app tells the page that plays the video. */
export type PlayerCommand =
  | SyncCommand
  | { cmd: 'load'; videoId: string; start: number; play: boolean; site: string }
  | { cmd: 'duration'; duration: number }
  | { cmd: 'volume'; volume: number; muted: boolean };

/** What the screen shows of the player. */
export type PlayerState = {
  status: SyncStatus;
  error: string | null;
  muted: boolean;
  limited: boolean;
  /** The video has run here. */
  hasBegun: boolean;
  /** For support. */
  diag: string;
};

export const newPlayerState: PlayerState = {
  status: 'catching',
  error: null,
  muted: false,
  limited: false,
  hasBegun: false,
  diag: '',
};

const STATES = ['unstarted', 'ended', 'playing', 'paused', 'buffering', 'cued'] as const;
const SOUND_AGAIN_MS = 3000;
const TRIES = 2;
const SOUND_ON = { cmd: 'volume', volume: 100, muted: false } as const;

const noReport: PlayerReport = { state: 'unstarted', time: 0, duration: 0, muted: false };

const newVideo = () => ({
  ready: false,
  /** A player that can't be steered finely: skips and pauses load it again. */
  limited: false,
  error: null as string | null,
  diag: null as PlayerDiag | null,
  report: noReport,
  memory: newSyncMemory(),
  soundAskedAt: 0,
  /** Its length has been told to the server. */
  told: false,
  hasBegun: false,
});

type Video = ReturnType<typeof newVideo>;

/** One that may not start by itself stays as it is. One that only takes its time says that it loads. */
const isRefusing = ({ hasBegun, memory, report }: Video) =>
  !hasBegun && memory.playTries >= TRIES && report.state !== 'buffering';

const secondsOf = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);
/** Keeps the player of one page with the video that everybody watches. */
export class PlayerSync {
  /** The page is there, and takes commands. */
  pageIsUp = false;
  private videoId: string | null = null;
  private video = newVideo();
  private shown = newPlayerState;

  constructor(
    private watch: WatchState,
    private readonly send: (command: PlayerCommand) => void,
    private readonly show: (state: PlayerState) => void,
  ) {}

  /** Somebody did something with the shared video, or chose another. */
  follow(watch: WatchState) {
    this.watch = watch;
    this.load();
    noteWatchChange(this.video.memory, watch);
    this.tick();
  }

  /** Somebody asked for sound, or for a video that hasn't begun: a browser lets it play after a touch. */
  touch() {
    const { video, watch } = this;
    video.memory.mutedForAutoplay = false;
    this.send(SOUND_ON);
    if (!video.hasBegun && watch.playing) this.send({ cmd: 'play' });
  }

  /** A text that the page posted. Whatever isn't from a player is ignored. */
  hear(text: unknown) {
    const event = readEvent(text);
    if (!event) return;
    const { video } = this;
    if (isObject(event.diag)) video.diag = event.diag as PlayerDiag;
    switch (event.ev) {
      case 'loaded':
        this.pageIsUp = true;
        this.videoId = null;
        return this.load();
      case 'ready':
        video.ready = true;
        video.limited = event.limited === true;
        return;
      case 'state':
        return this.hearState(event);
      case 'error':
        video.error = watchErrorText(event.code as number | string, this.watch.site);
        return this.tick();
    }
  }

  /** Twice a second. */
  tick() {
    const { video, watch } = this;
    const diag = watchDiagText(video.diag, video.ready, video.report);
    if (video.error) return this.tell({ ...newPlayerState, error: video.error, diag });
    if (!video.ready || this.videoId !== watch.videoId) return this.tell({ ...newPlayerState, diag });

    const { report, memory, limited } = video;
    if (limited && watch.durationSec && !report.duration) {
      this.send({ cmd: 'duration', duration: watch.durationSec });
    }
    const step = watchSyncStep(watch, watchClock.now(), report, memory, Date.now(), { neverMute: true });
    step.commands.forEach(this.send);
    const status = step.status === 'catching' && isRefusing(video) ? 'blocked' : step.status;

    const plays = report.state === 'playing' || status === 'sync';
    const canAsk = Date.now() - video.soundAskedAt > SOUND_AGAIN_MS;
    if (report.muted && !memory.mutedForAutoplay && plays && canAsk) {
      video.soundAskedAt = Date.now();
      this.send(SOUND_ON);
    }
    this.tell({ status, error: null, muted: report.muted, limited, hasBegun: video.hasBegun, diag });
  }

  private load() {
    const { watch } = this;
    if (!this.pageIsUp || this.videoId === watch.videoId) return;
    this.videoId = watch.videoId;
    this.video = newVideo();
    const start = Math.floor(watchPositionAt({ ...watch, durationSec: null }, watchClock.now()));
    this.send({
      cmd: 'load',
      videoId: watch.videoId,
      start,
      play: watch.playing,
      site: watch.site ?? 'youtube',
    });
  }

  private hearState(event: Record<string, unknown>) {
    const { video, watch } = this;
    if (typeof event.limited === 'boolean') video.limited = event.limited;
    video.report = {
      state: STATES.find((state) => state === event.state) ?? 'unstarted',
      time: secondsOf(event.time),
      duration: secondsOf(event.duration),
      muted: event.muted === true,
    };
    // It began at a whole second, and after a while of loading: once it runs, it catches up with the others.
    if (video.report.state === 'playing' && !video.hasBegun) {
      video.hasBegun = true;
      video.memory.force = !video.limited;
    }
    const { duration } = video.report;
    if (duration <= 0 || video.told || this.videoId !== watch.videoId) return;
    video.told = true;
    // The server knows its length and its name, unless it goes by the site's name alone.
    if (watch.durationSec !== null && !watch.title.endsWith(' video')) return;
    const title = typeof event.title === 'string' && event.title ? event.title : undefined;
    reportWatch(watch.videoId, duration, title);
  }

  private tell(state: PlayerState) {
    if (isSame(state, this.shown)) return;
    this.shown = state;
    this.show(state);
  }
}

function readEvent(text: unknown): Record<string, unknown> | null {
  if (typeof text !== 'string') return null;
  try {
    const event: unknown = JSON.parse(text);
    return isObject(event) && event.quivel === 'watch' ? event : null;
  } catch {
    return null;
  }
}
