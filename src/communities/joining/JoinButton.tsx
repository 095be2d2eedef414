import { StyleSheet } from 'react-native';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { NightButton } from '@/ui/night/NightButton';
import { useIsJoining } from './join';

type Props = {
  entry: DirectoryEntry;
  onPress: () => void;
  /** Centred beside a row, rather than beneath a text. */
  compact?: boolean;
};

function wayIn({ joined, visibility, requested }: DirectoryEntry) {
  if (joined) return { label: 'Open', kind: 'quiet' } as const;
  if (visibility !== 'approval') return { label: 'Join', kind: 'green' } as const;
  return { label: requested ? 'Requested · Cancel' : 'Ask to join', kind: 'amberOutline' } as const;
}

/** The way into a listed constellation. What it leads to is up to who shows it. */
export function JoinButton({ entry, onPress, compact = false }: Props) {
  const { label, kind } = wayIn(entry);
  return (
    <NightButton
      label={label}
      kind={kind}
      accessibilityLabel={`${label}, ${entry.name}`}
      busy={useIsJoining(entry.id)}
      onPress={onPress}
      style={compact ? styles.beside : styles.beneath}
    />
  );
}

const styles = StyleSheet.create({
  beside: { alignSelf: 'center' },
  beneath: { marginTop: 10 },
});
