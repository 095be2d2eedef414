export type SoundPlayer = {
  /** From the start, also while it's playing. */
  play(volume: number, loop: boolean): Promise<void>;
  stop(): void;
};
