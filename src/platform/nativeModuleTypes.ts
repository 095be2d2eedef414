export type VoiceRecording = { uri: string; durationMs: number; mime: string; size: number };

/** What the phone needs to show notifications while the app isn't running. */
export type PushConfig = {
  serverUrl: string;
  token: string;
  version: string;
  platform: string;
  meId: string;
  meName: string;
  meAvatar: string | null;
  vibrate: boolean;
  /** The session outlives the app. Otherwise nothing of this is written down. */
  keep: boolean;
};

/** Payloads carry texts only: a flag is "1" or "true". */
export type NativeEvents = {
  pushToken: Record<string, string>;
  voipToken: Record<string, string>;
  keyCommand: { id: string };
  pipChanged: { inPip: string };
  callAudio: { active: string };
  hangUp: Record<string, string>;
  /** A call rings, which the app shows by itself. Its own connection may be dead, and only look alive. */
  called: { callId: string };
  callAnswer: Record<string, string>;
  callEnd: { callId: string };
  callDeclined: { callId: string };
  callMute: { muted: string };
  keyboardHeight: { height: string };
  /** The headphones are gone. */
  unplugged: Record<string, string>;
};

/** The app's own module for what React Native can't reach on the phone. */
export type QuivelNative = {
  addListener<Name extends keyof NativeEvents>(
    name: Name,
    listener: (payload: NativeEvents[Name]) => void,
  ): { remove: () => void };

  startVoice(): Promise<void>;
  voiceLevel(): number;
  stopVoice(): Promise<VoiceRecording | null>;
  cancelVoice(): void;

  notificationsEnabled(): boolean;
  openNotificationSettings(): boolean;
  canUseFullScreenIntent(): boolean;
  openFullScreenIntentSettings(): boolean;
  getPushToken(): Promise<string | null>;
  configurePush(config: PushConfig): void;
  clearPush(): void;
  cancelChatNotification(conversationId: string): void;
  cancelCallNotification(callId: string): void;

  /** Only a call's notification begins it: anybody can write a link. */
  showOverLockScreen(on: false): void;
  keepScreenOn(on: boolean): void;
  startOngoingCall(callId: string, conversationId: string, title: string, video: boolean): void;
  stopOngoingCall(): void;
} & Partial<{
  notificationStatus(): Promise<string>;
  requestNotifications(): Promise<boolean>;
  takeLaunchLink(): string | null;
  setSounds(message: string, ringtone: string): void;
  /** It's set to make no sound, or only to vibrate. */
  isSilent(): boolean;
  /** Rings until it's stopped, while the app is in front. The sound is named as on the phone. */
  ring(sound: string, vibrates: boolean): void;
  stopRinging(): void;
  /** The call's notification comes back if the app was left. */
  ringOutside(callId: string): void;
  setKeyCommands(ids: string[]): void;
  /** A headset without a cable is there, which calls may only use if they are allowed to. */
  hasHeadsetToAskFor(): boolean;
  /** The call is heard at the ear: held there, the screen is dark, and feels no cheek. */
  followEar(on: boolean): void;
  /** What was pressed in the phone's own notification of that call, told once. No address is believed. */
  takeAnswer(callId: string): 'voice' | 'video' | null;
  isLocked(): boolean;
  /** Asks for the lock's end. Settles once the app can be seen, which may take until long afterwards. */
  unlock(): Promise<void>;
  /** The call that rings is drawn: until then, a locked phone shows nothing of the app. */
  showCall(): void;
  /** Settles on time also while the app is out of sight. */
  wait(ms: number): Promise<void>;

  voipToken(): string | null;
  takeCallKitAnswer(): { callId: string; video: string } | null;
  endCallKitCall(callId: string): void;
  callKitAnsweredInApp(callId: string): void;
  callKitAudioActive(): unknown;
  playCallTone(a: unknown, b: unknown, c: unknown): unknown;
  stopCallTone(): void;
  keepCallOnSpeaker(on: boolean): void;
  stopCallSpeaker(): void;
  callAudioRoute(): unknown;
  audioSessionInfo(): Record<string, string>;

  pipSupported(): boolean;
  setPipCall(on: boolean, width: number, height: number): void;
  enterPip(): boolean;
  isInPip(): boolean;
}>;
