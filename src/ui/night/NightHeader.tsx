/*
 * Draws the bar at the top of a screen: a round button to leave, a title with an optional line
 * under it, and whatever the caller puts at the right end. The title column takes the width that
 * the other two leave. Which props are given decides the spacing: without a button the bar gets a
 * minimum height and more room on the left, and with something at the right it gets more room
 * there.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { backOr } from '../backOr';
import { Text } from '../controls';
import { Icon } from '../Icon';
import { N } from './palette';

type Props = {
  title: ReactNode;
  /**
   * Anything but undefined is shown, so an empty string still renders its line.
   */
  subtitle?: string;
  /** Instead of going back; null where there is nothing to go back to. */
  onBack?: (() => void) | null;
  /** A cross in place of the arrow. */
  close?: boolean;
  right?: ReactNode;
  /**
   * Colours only a title given as a string; a node brings its own style.
   */
  titleColor?: string;
  /** Lies over content that scrolls beneath. */
  overlay?: boolean;
};

/**
 * Stands in only when `onBack` is undefined. Null passes through and removes the button.
 */
const goBack = () => backOr('/constellations');

export function NightHeader({
  title,
  subtitle,
  onBack = goBack,
  close,
  right,
  titleColor = N.ink,
  overlay,
}: Props) {
  // The inset goes into the padding, so the bar's background reaches up to the window's edge while
  // its content starts 6 below the inset: 47 gives a padding of 53.
  const insets = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.header,
        { paddingTop: insets.top + 6 },
        overlay && styles.overlay,
        !onBack && styles.alone,
        !!right && styles.ended,
      ]}
    >
      {onBack && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={close ? 'Close' : 'Back'}
          hitSlop={4}
          android_ripple={{ color: N.line2, borderless: true, radius: 22 }}
          onPress={onBack}
          style={({ pressed }) => [styles.back, close && styles.close, pressed && { opacity: 0.7 }]}
        >
          <Icon
            name={close ? 'close' : 'chevronLeft'}
            size={close ? 18 : 24}
            color={N.ink}
            strokeWidth={2.2}
          />
        </Pressable>
      )}
      <View style={styles.titles}>
        {typeof title === 'string' && title !== '' ? (
          <Text
            size={17}
            weight="bold"
            numberOfLines={1}
            maxFontSizeMultiplier={1.3}
            accessibilityRole="header"
            style={{ color: titleColor }}
          >
            {title}
          </Text>
        ) : (
          title
        )}
        {subtitle !== undefined && (
          <Text size={12} numberOfLines={1} tone="muted">
            {subtitle}
          </Text>
        )}
      </View>
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 12, paddingBottom: 10, flexDirection: 'row', alignItems: 'center', gap: 8 },
  // Level with what stands below.
  ended: { paddingRight: 16 },
  alone: { minHeight: 60, paddingLeft: 18 },
  overlay: { backgroundColor: 'rgba(18,12,10,0.94)', borderBottomWidth: 1, borderBottomColor: N.line },
  back: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  close: { backgroundColor: N.card },
  titles: { flex: 1, minWidth: 0 },
});
