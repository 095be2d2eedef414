import { StyleSheet } from 'react-native';
import type { MessageButton } from '@/core/records';
import { Settled } from '@/ui/Settled';
import { useShifts } from '../shifts';
import { CardButton } from './CardButton';

type Props = { buttons: readonly MessageButton[]; onPress: (buttonId: string) => void };

/** What a bot offers under its message. */
export const BotButtons = ({ buttons, onPress }: Props) => (
  <Settled at={useShifts()} role="group" accessibilityLabel="Bot buttons" style={styles.row}>
    {buttons.map(({ id, label, style }) => (
      <CardButton
        key={id}
        label={label}
        kind={style === 'primary' ? 'green' : style}
        onPress={() => onPress(id)}
      />
    ))}
  </Settled>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8 },
});
