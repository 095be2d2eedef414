/*
 * Lays out one site as a badge, its name with a line of detail, and an optional control beside
 * them. Linked and unlinked sites share it: the account's name is added only when there is one.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ConnectionProvider } from '@/rules/connections';
import { Text } from '@/ui/controls';
import { Badge } from '../Badge';
import { CONNECTION_SITES } from './connections';

type Props = {
  site: ConnectionProvider;
  /** The name there, once it's linked. */
  name?: string;
  detail: string;
  /** What can be done with it. */
  children?: ReactNode;
};

/**
 * The width the text asks for at normal text size, before the control has to move below it.
 */
const LEAST_TEXT = 130;

export function SiteRow({ site, name, detail, children }: Props) {
  // The least width grows with the user's text size: 130 at a scale of 1, 260 at a scale of 2.
  // When that and the control no longer fit side by side, the row wraps.
  const { fontScale } = useWindowDimensions();
  const { name: siteName, badge, color } = CONNECTION_SITES[site];
  return (
    <View style={styles.row}>
      <Badge text={badge} color={color} />
      <View style={styles.sides}>
        <View style={[styles.texts, { flexBasis: LEAST_TEXT * fontScale }]}>
          <Text weight="bold">{name ? `${siteName} · ${name}` : siteName}</Text>
          <Text size={13} tone="muted" style={styles.detail}>
            {detail}
          </Text>
        </View>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 20,
    paddingVertical: 8,
  },
  // In large text, the button goes below.
  sides: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 6 },
  texts: { flexGrow: 1, maxWidth: '100%', gap: 2 },
  detail: { lineHeight: 18 },
});
