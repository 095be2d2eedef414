import Svg from 'react-native-svg';
import { type IconName, icons } from './icons';

export type { IconName } from './icons';

type Props = { name: IconName; size?: number; color?: string; strokeWidth?: number; fill?: string };

export function Icon({ name, size = 22, color = '#000', strokeWidth = 2, fill = color }: Props) {
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {icons[name]?.(fill)}
    </Svg>
  );
}
