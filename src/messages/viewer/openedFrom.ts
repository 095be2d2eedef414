import type { View } from 'react-native';

/** The picture that was tapped last: the viewer grows out of it, and goes back into it. */
export const openedFrom: { current: View | null } = { current: null };
