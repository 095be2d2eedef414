/*
 * Draws the icon of a given name by handing its drawing to LineDrawing; `strokeWidth` and `fill`
 * are passed on only when given.
 */
import { LineDrawing } from './drawing';
import { type IconName, icons } from './icons';

export type { IconName } from './icons';

type Props = { name: IconName; size?: number; color?: string; strokeWidth?: number; fill?: string };

export function Icon({ name, size = 22, color = '#000', ...pen }: Props) {
  return <LineDrawing drawing={icons[name]} size={size} color={color} {...pen} />;
}
