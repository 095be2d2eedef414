import type { ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { linkText } from '@/platform/buttons';
import { leftToRight, splitMentions } from '@/rules';

const LINK = /(https?:\/\/[^\s<>"'\u202A-\u202E\u2066-\u2069]+(?<![.,;:!?)\]]))/;

/** Cuts a text around its links: every second piece is one. */
const splitLinks = (text: string) => text.split(LINK);

type Options<P> = {
  /** Whose @username is marked. */
  members: readonly P[];
  mention: (member: P) => StyleProp<TextStyle>;
  link: string;
  /** Gives a mention's ground some room before and after its words. */
  roomy?: boolean;
  onLongPress?: () => void;
};

/** A run of text without markup, its mentions and bare links marked. */
export function plainRun<P extends { username: string }>(text: string, prefix: string, options: Options<P>) {
  const pieces: ReactNode[] = [];
  for (const [at, { text: piece, user }] of splitMentions(text, options.members).entries()) {
    if (user) {
      pieces.push(
        <Text key={`${prefix}@${at}`} style={options.mention(user)}>
          {options.roomy ? ` ${piece} ` : piece}
        </Text>,
      );
      continue;
    }
    for (const [part, words] of splitLinks(piece).entries()) {
      if (!words) continue;
      if (part % 2 === 0) pieces.push(words);
      else {
        pieces.push(
          <Text
            key={`${prefix}@${at}.${part}`}
            {...linkText(words, options.onLongPress)}
            style={{ color: options.link, textDecorationLine: 'underline' }}
          >
            {leftToRight(words)}
          </Text>,
        );
      }
    }
  }
  return pieces;
}
