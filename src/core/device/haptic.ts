import * as Haptics from 'expo-haptics';

/** Taps that the finger feels. Nobody waits for them, and a device without them stays silent. */
const tap = (feedback: () => Promise<void>) => () => {
  feedback().catch(() => {});
};

export const haptic = {
  light: tap(() => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light)),
  medium: tap(() => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium)),
  soft: tap(() => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Soft)),
  select: tap(() => Haptics.selectionAsync()),
  success: tap(() => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success)),
};
