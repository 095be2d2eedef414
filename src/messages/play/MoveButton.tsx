import { Pressable, type PressableProps } from 'react-native';
import { waitingButton } from '@/platform/buttons';
import { LONG_PRESS_MS } from '../longPress';

type Props = PressableProps & {
  /** I take part, though it may not be my turn. */
  playing: boolean;
  /** Undefined while it isn't my turn. */
  onPress?: () => void;
};

export const MoveButton = ({ playing, onPress, ...pressable }: Props) => (
  <Pressable
    accessibilityRole="button"
    delayLongPress={LONG_PRESS_MS}
    onPress={onPress}
    {...(playing ? waitingButton(!onPress) : { disabled: true })}
    {...pressable}
  />
);
