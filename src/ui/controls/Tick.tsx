import { View } from 'react-native';
import { Icon } from '../Icon';
import { useTheme } from '../theme';

type Props = { value: boolean; size?: number; radius?: number };

/** The box of something that can be chosen. Whoever draws it says to screen readers whether it is. */
export function Tick({ value, size = 20, radius = 3 }: Props) {
  const { c } = useTheme();
  return (
    <View
      style={[
        {
          width: size,
          height: size,
          borderRadius: radius,
          alignItems: 'center',
          justifyContent: 'center',
        },
        value ? { backgroundColor: c.accent } : { borderWidth: 2, borderColor: c.muted },
      ]}
    >
      {value && <Icon name="check" size={0.7 * size} color={c.accentInk} strokeWidth={3.4} />}
    </View>
  );
}
