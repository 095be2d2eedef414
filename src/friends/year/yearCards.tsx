/*
 * Turns a year's recap into a list of keyed elements, one for each card. The opening, the calls
 * and the thanks are there for every recap, while friends, glow and emoji drop out when it has
 * nothing for them. Each card gets the whole recap and picks its own fields. Friends are looked up
 * by id in `recap.people`, which may lack somebody whom the recap counts, so the cards must cope
 * with an unknown id.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { YearRecap } from '@/core/records';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Big, gold, Kicker, Small, soft, Title } from './cardParts';

type Props = { recap: YearRecap };

/** The cards that there is something to say on, in their order. */
export const yearCards = (recap: YearRecap): ReactElement[] =>
  [
    <Opening key="opening" recap={recap} />,
    recap.topFriends.length > 0 && <TopFriends key="friends" recap={recap} />,
    recap.longestGlow && <LongestGlow key="glow" recap={recap} glow={recap.longestGlow} />,
    <Calls key="calls" recap={recap} />,
    recap.topEmoji.length > 0 && <TopEmoji key="emoji" recap={recap} />,
    <Thanks key="thanks" recap={recap} />,
  ].filter((card) => !!card);

/** The day is a date and no moment: noon keeps it the same day in every time zone. */
const dateOf = (day: string) =>
  new Date(`${day}T12:00:00`).toLocaleDateString(undefined, { month: 'long', day: 'numeric' });

/**
 * With `soFar` the year isn't over: 2024 reads "Your 2024 so far" instead of "Your 2024". The line
 * on the busiest day is left out when there is none.
 */
const Opening = ({ recap: { year, soFar, messagesSent, busiestDay } }: Props) => (
  <>
    <Kicker text={`Your ${year}${soFar ? ' so far' : ''}`} />
    <Title size={40} text="Year in Quivel" />
    <Big value={messagesSent.toLocaleString()} label="messages sent" />
    {busiestDay && (
      <Small text={`Your busiest day: ${dateOf(busiestDay.day)} (${busiestDay.messages} messages)`} />
    )}
  </>
);

/**
 * Friends stand in the order of the recap, which isn't sorted here. `at` is the place in
 * `topFriends`, counted before unknown people are left out.
 */
const TopFriends = ({ recap: { topFriends, people, topGroup } }: Props) => (
  <>
    <Kicker text="Who you glowed with most" />
    {topFriends.map(({ userId, messages }, at) => {
      const friend = people.find(({ id }) => id === userId);
      // Without a person there is neither a name nor a picture to draw, so the row is skipped.
      if (!friend) return null;
      return (
        <View key={userId} style={styles.friend}>
          <View style={at === 0 && styles.first}>
            <Avatar user={friend} size={at === 0 ? 76 : 52} />
          </View>
          <Text weight="bold" numberOfLines={1} style={styles.white}>
            {friend.displayName}
          </Text>
          <Text size={13} style={{ color: soft }}>{`${messages.toLocaleString()} messages`}</Text>
        </View>
      );
    })}
    {topGroup && <Small text={`Favorite group: ${topGroup.name}`} />}
  </>
);

/**
 * The glow comes as a prop of its own because `yearCards` has already ruled out null there, which
 * spares the card a second check.
 */
type GlowProps = Props & { glow: NonNullable<YearRecap['longestGlow']> };

/**
 * An unknown friend doesn't hide this card: the days still count, and the name becomes "a friend".
 */
const LongestGlow = ({ recap: { people }, glow: { userId, days } }: GlowProps) => (
  <>
    <Kicker text="Your longest glow" />
    <View style={styles.disc} />
    <Big value={String(days)} label="days in a row" />
    <Small text={`with ${people.find(({ id }) => id === userId)?.displayName ?? 'a friend'}`} />
  </>
);

/**
 * Hours begin at 120 minutes and are rounded: 119 stays "119 minutes", 149 becomes 2 hours and 150
 * becomes 3. The smallest number of hours is therefore 2, and the plural label fits.
 */
const Calls = ({ recap: { callMinutes, calls, photosSent, gifsSent } }: Props) => (
  <>
    <Kicker text="On calls" />
    {callMinutes >= 120 ? (
      <Big value={String(Math.round(callMinutes / 60))} label="hours" />
    ) : (
      <Big value={String(callMinutes)} label="minutes" />
    )}
    <Small text={`${calls} ${calls === 1 ? 'call' : 'calls'} · ${photosSent} photos · ${gifsSent} GIFs`} />
  </>
);

/**
 * The first emoji is drawn larger and is the one whose count is told. The emoji themselves are the
 * keys, so the list must not hold one twice. Font scaling is off to keep the row's width the same
 * whatever text size the reader has set.
 */
const TopEmoji = ({ recap: { topEmoji } }: Props) => (
  <>
    <Kicker text="Your top emoji" />
    <View style={styles.emoji}>
      {topEmoji.map(({ emoji }, at) => (
        <Text key={emoji} size={at === 0 ? 60 : 38} allowFontScaling={false}>
          {emoji}
        </Text>
      ))}
    </View>
    {topEmoji[0] && <Small text={`${topEmoji[0].emoji} ${topEmoji[0].count.toLocaleString()} times`} />}
  </>
);

/**
 * A finished 2024 says "See you in 2025", an unfinished one "See you in December".
 */
const Thanks = ({ recap: { year, soFar } }: Props) => (
  <>
    <Kicker text="Thanks for glowing" />
    <Title size={30} text={`See you in ${soFar ? 'December' : year + 1} ✨`} />
  </>
);

/**
 * The disc's radius is half its side, 43 of 86, which makes it a circle; change them together.
 */
const styles = StyleSheet.create({
  friend: { alignItems: 'center', gap: 4, maxWidth: '100%' },
  first: {
    borderWidth: 3,
    borderColor: gold,
    borderRadius: 50,
    boxShadow: '0 0 26px rgba(255,166,60,0.7)',
  },
  white: { color: '#FFFFFF' },
  disc: {
    width: 86,
    height: 86,
    marginVertical: 24,
    borderRadius: 43,
    backgroundColor: gold,
    boxShadow: '0 0 60px 20px rgba(255,166,60,0.5)',
  },
  emoji: {
    // Wider than texts, so that five stand in one row on a small phone.
    marginHorizontal: -26,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignItems: 'flex-end',
    gap: 12,
  },
});
