import { Pressable, type PressableProps } from 'react-native';

type Props = PressableProps & {
  /** I take part. While I only wait for my turn, the keyboard's focus stays where it is. */
  playing: boolean;
  /** Undefined while it isn't my turn. */
  onPress?: () => void;
};

export const MoveButton = ({ playing, onPress, ...pressable }: Props) => (
  <Pressable
    accessibilityRole="button"
    delayLongPress={300}
    onPress={onPress}
    // False would make a phone forget the next line.
    disabled={playing ? undefined : true}
    aria-disabled={!onPress}
    {...pressable}
  />
);
