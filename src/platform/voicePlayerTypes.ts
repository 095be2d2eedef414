export type VoiceSource = { uri: string; headers?: Record<string, string> };

export type VoicePlayer = {
  play(speed: number): void;
  pause(): void;
  seek(seconds: number): void;
  setSpeed(speed: number): void;
  /** Ends it and frees what it holds. */
  close(): void;
};

export type VoiceListener = {
  /** It can be played now. */
  ready(): void;
  /** `length` is null while the player doesn't know it. */
  heard(seconds: number, length: number | null): void;
  /** Paused, by us or by the system. */
  paused(): void;
  ended(): void;
  failed(): void;
};
