import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type PlayerPageHandle = {
  /** Calls the page's own function for commands, once it has one. */
  send: (command: object) => void;
};

export type PlayerPageProps = {
  ref: Ref<PlayerPageHandle>;
  url: string;
  /** A text that the page posted. */
  onMessage: (text: unknown) => void;
  style?: StyleProp<ViewStyle>;
};
