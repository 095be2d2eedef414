/*
 * Turns the flight's shared values into styles: the chats leave to the left, the night to the
 * right, and content rises as it fades in.
 */
import { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { contentIn, homeAway, nightAway, windowWidth } from './values';

/**
 * Half away in a window 400 wide: opacity 0.5, moved by 60, scale 0.97.
 */
function useAwayStyle(away: SharedValue<number>, direction: 1 | -1) {
  return useAnimatedStyle(() => {
    // A value below 0 counts as fully there.
    const a = Math.max(0, away.get());
    return {
      opacity: 1 - a,
      transform: [{ translateX: direction * 0.3 * windowWidth.get() * a }, { scale: 1 - 0.06 * a }],
    };
  });
}

/** For the outermost view of what flies. */
export const useHomeAwayStyle = () => useAwayStyle(homeAway, -1);
export const useNightAwayStyle = () => useAwayStyle(nightAway, 1);

export function useContentInStyle() {
  return useAnimatedStyle(() => ({
    opacity: contentIn.get(),
    transform: [{ translateY: 18 * (1 - contentIn.get()) }],
  }));
}
