/*
 * Draws a star 20 wide and high: filled with the given color when on, otherwise only outlined in
 * that same color.
 */
import Svg, { Path } from '@/platform/svg';

const STAR = 'M12 2.8l2.85 5.77 6.37.93-4.61 4.49 1.09 6.34L12 17.34l-5.7 2.99 1.09-6.34L2.78 9.5l6.37-.93z';

export const StarIcon = ({ on, color }: { on: boolean; color: string }) => (
  <Svg aria-hidden width={20} height={20} viewBox="0 0 24 24">
    <Path d={STAR} fill={on ? color : 'none'} stroke={color} strokeWidth={2} strokeLinejoin="round" />
  </Svg>
);
