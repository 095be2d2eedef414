/*
 * Renders each card that `yearCards` returns by itself and compares its words, so which cards
 * appear, their order and their wording are tested together. Both tests start from one quiet recap
 * and overwrite just the fields they are about. Numbers and dates are expected in US English form,
 * such as 12,345 and March 14, so the result depends on the locale of the test run.
 */
import { render, screen } from '@testing-library/react-native';
import type { YearRecap } from '@/core/records';
import { yearCards } from './yearCards';

/**
 * 119 minutes is the last value still told in minutes, and a single call checks the singular.
 */
const quiet: YearRecap = {
  year: 2024,
  soFar: false,
  messagesSent: 12345,
  busiestDay: null,
  topFriends: [],
  people: [],
  topGroup: null,
  longestGlow: null,
  callMinutes: 119,
  calls: 1,
  photosSent: 2,
  gifsSent: 0,
  topEmoji: [],
};
const ann = { id: 'ann', username: 'ann', displayName: 'Ann Lee', avatarVersion: null };

/** Each card's texts, in their order. */
function told(recap: Partial<YearRecap>) {
  return yearCards({ ...quiet, ...recap }).map((card) => {
    render(card);
    const texts = screen.getAllByText(/./).map(({ props }) => [props.children].flat().join(''));
    screen.unmount();
    return texts;
  });
}

test('a quiet year has three cards', () => {
  expect(told({})).toEqual([
    ['Your 2024', 'Year in Quivel', '12,345', 'messages sent'],
    ['On calls', '119', 'minutes', '1 call · 2 photos · 0 GIFs'],
    ['Thanks for glowing', 'See you in 2025 ✨'],
  ]);
});

test('a full one has six, and leaves out friends whom nobody knows any more', () => {
  // `gone` is missing from `people`, so that friend's row falls away and the glow is told as "with
  // a friend".
  const [opening, friends, glow, calls, emoji, thanks] = told({
    soFar: true,
    busiestDay: { day: '2024-03-14', messages: 1200 },
    topFriends: [
      { userId: 'gone', messages: 3000 },
      { userId: 'ann', messages: 2000 },
    ],
    people: [ann],
    topGroup: { name: 'Hikes' },
    longestGlow: { userId: 'gone', days: 30 },
    callMinutes: 150,
    topEmoji: [
      { emoji: '🔥', count: 1500 },
      { emoji: '😀', count: 2 },
    ],
  });
  expect(opening).toContain('Your 2024 so far');
  expect(opening).toContain('Your busiest day: March 14 (1200 messages)');
  expect(friends).toEqual(['Who you glowed with most', 'Ann Lee', '2,000 messages', 'Favorite group: Hikes']);
  expect(glow).toEqual(['Your longest glow', '30', 'days in a row', 'with a friend']);
  // 150 minutes are 2.5 hours, which round up to 3.
  expect(calls?.slice(1, 3)).toEqual(['3', 'hours']);
  expect(emoji).toEqual(['Your top emoji', '🔥', '😀', '🔥 1,500 times']);
  expect(thanks).toContain('See you in December ✨');
});
