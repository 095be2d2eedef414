import { Text as PlainText, StyleSheet, type TextProps } from 'react-native';
import { font, type Palette, useTheme } from '../theme';

const TONES = {
  ink: 'ink',
  ink2: 'ink2',
  muted: 'muted',
  faint: 'faint',
  accent: 'accentText',
  danger: 'danger',
  info: 'info',
  online: 'onlineText',
  accentInk: 'accentInk',
} satisfies Record<string, keyof Palette>;

const FACES = {
  text: { regular: font.body, medium: font.bodyMedium, bold: font.bodyBold },
  display: { regular: font.display, medium: font.displayMedium, bold: font.displayBold },
};

export type Tone = keyof typeof TONES;

type Props = TextProps & {
  tone?: Tone;
  weight?: 'regular' | 'medium' | 'bold';
  size?: number;
  /** In the face of headings. */
  display?: boolean;
  /** Of a heading, for those who go through the screen by them: 1 for its title, 2 for a part of it. */
  level?: 1 | 2;
};

export function Text(props: Props) {
  const {
    tone = 'ink',
    weight = 'regular',
    size = 16,
    display,
    level = display ? 1 : 2,
    style,
    ...text
  } = props;
  const { c } = useTheme();
  const fontFamily = FACES[display ? 'display' : 'text'][weight];
  return (
    <PlainText
      // Headings are large already: at twice their size, their words would break.
      maxFontSizeMultiplier={display && size >= 20 ? 1.5 : undefined}
      {...text}
      {...(text.accessibilityRole === 'header' && { 'aria-level': level })}
      style={[
        { color: c[TONES[tone] ?? 'ink'], fontFamily, fontSize: size },
        text.numberOfLines === 1 && styles.label,
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  // A name that is written from right to left still begins above or below what else its row says.
  label: { textAlign: 'left' },
});
