import { FadeOut, LinearTransition, ZoomIn } from 'react-native-reanimated';
import { CLOSE_MS, OPEN_EASE, OPEN_MS } from '@/ui/motion';

/** How the tiles of a call glide to new places, come and go. */
export const tileLayout = LinearTransition.duration(OPEN_MS).easing(OPEN_EASE);
export const tileEntering = ZoomIn.duration(OPEN_MS).easing(OPEN_EASE);
export const tileExiting = FadeOut.duration(CLOSE_MS);
