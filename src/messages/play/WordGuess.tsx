/*
 * Draws a word-guessing game that a whole chat plays together: a grid of past guesses with
 * coloured marks, and a field for the next one. The guesses and their marks come from the game;
 * the word being typed is the only thing held here. A whole word goes through `play`, whose
 * promise tells whether it was accepted, and the field is emptied only then. When the game is
 * over, the outcome takes the place of the field.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { hasTouchScreen } from '@/platform/touchScreen';
import { useWindowSize } from '@/platform/windowSize';
import { type GuessMark, WORD_LENGTH, type WordGuessEntry, type WordGuessGame } from '@/rules/wordGuess';
import { Button, Text, TextBox } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';
import { font, useTheme } from '@/ui/theme';
import { shortName, useNamed } from '../names';
import { useSurroundings } from '../surroundings';
import { useCardField } from '../writingInCard';
import type { GameProps } from './GameCard';

export function WordGuess({ game, busy, play }: GameProps<WordGuessGame>) {
  const { canAct } = useSurroundings();
  const { guesses, maxGuesses, over } = game;
  // There are `maxGuesses` rows from the start, with empty ones for guesses to come, so a new
  // guess fills a row that's already there. That keeps the card's height, and lets the tiles
  // change colour instead of being made anew.
  return (
    <>
      <View style={styles.grid}>
        {Array.from({ length: maxGuesses }, (_, row) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a guess is known by its place
          <Row key={row} guess={guesses[row]} />
        ))}
      </View>
      {over && <Outcome game={game} />}
      {!over && canAct && <Guess busy={busy} onGuess={(word) => play({ word })} />}
      {!over && (
        <Text size={12} tone="faint">
          {maxGuesses - guesses.length} of {maxGuesses} guesses left · anyone can guess
        </Text>
      )}
    </>
  );
}

function Row({ guess }: { guess?: WordGuessEntry }) {
  const { meId } = useSurroundings();
  // The hook runs for empty rows too, as hooks can't be skipped; those get an empty name and are
  // hidden from screen readers.
  const name = useNamed((people) => (guess ? shortName(people, guess.userId, meId) : ''));
  return (
    <View
      accessible={Boolean(guess)}
      role="img"
      aria-hidden={!guess}
      accessibilityLabel={guess && `${name}: ${spoken(guess)}`}
      style={styles.row}
    >
      {Array.from({ length: WORD_LENGTH }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a letter is known by its place
        <Tile key={place} place={place} letter={guess?.word[place]} mark={guess?.marks[place]} />
      ))}
      <Text size={11} tone="faint" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

/** A new guess shows its letters at once, and their marks from left to right. */
function Tile({ place, letter, mark }: { place: number; letter?: string; mark?: GuessMark }) {
  const { c } = useTheme();
  // Each tile waits 90 ms longer than the one before. The fifth starts after 360 ms and is done at
  // 600 ms. With reduced motion both the delay and the duration are 0.
  const still = useReduceMotion((s) => s.on);
  return (
    <Animated.View
      style={[
        styles.tile,
        mark
          ? { backgroundColor: TILES[mark], borderColor: TILES[mark] }
          : { backgroundColor: 'transparent', borderColor: c.line },
        {
          transitionProperty: ['backgroundColor', 'borderColor'],
          transitionDuration: still ? 0 : 240,
          transitionDelay: `${still ? 0 : place * 90}ms`,
        },
      ]}
    >
      <Text display weight="bold" size={17} maxFontSizeMultiplier={1.3} style={mark && styles.onTile}>
        {letter}
      </Text>
    </Animated.View>
  );
}

/**
 * Fixed colours, not the theme's, as the letters on them are white in every theme.
 */
const TILES: Record<GuessMark, string> = { hit: '#2E9E5B', near: '#E2A00F', miss: '#9A8576' };
/**
 * What the colours tell the eye, in words for a screen reader.
 */
const SPOKEN: Record<GuessMark, string> = { hit: 'right', near: 'in another place', miss: 'not in the word' };

/** "CRANE. C not in the word, R in another place, …" */
const spoken = ({ word, marks }: WordGuessEntry) =>
  [word, marks.map((mark, place) => `${word[place]} ${SPOKEN[mark]}`).join(', ')].filter(Boolean).join('. ');

function Outcome({ game }: { game: WordGuessGame }) {
  const { meId } = useSurroundings();
  const { guesses, solved, answer } = game;
  // A solved game is taken to end with the guess that solved it, so the last entry names the
  // winner and the number of guesses is the count in the text.
  const last = guesses.at(-1);
  const name = useNamed((people) => (last ? shortName(people, last.userId, meId) : 'someone'));
  return (
    <Text accessibilityLiveRegion="polite" size={14} weight="bold">
      {solved ? `${name} got it in ${guesses.length}! 🎉` : `Out of guesses. The word was ${answer ?? '…'}.`}
    </Text>
  );
}

/** So much of a window shows the newest guess above the field, too. */
const ROOMY = 540;

function Guess({ busy, onGuess }: { busy: boolean; onGuess: (word: string) => Promise<boolean> }) {
  const [word, setWord] = useState('');
  const isWhole = word.length === WORD_LENGTH;
  // Spread into the box ahead of the props written there, so those win where both set the same
  // one.
  const field = useCardField();
  // An 800 high window with a 300 high keyboard leaves 500, which is less than 540 and counts as
  // low.
  const isLow = useWindowSize().height - useKeyboardHeight() < ROOMY;
  // `word` and `isLow` are those of the render in which the guess was sent, even after the wait.
  // That's why the field is emptied through an updater, which sees what stands in it now.
  const guess = async () => {
    // The button is disabled for a short word, but the keyboard's submit key calls this directly
    // and needs the check.
    if (!isWhole || busy) return;
    // A word that isn't accepted stays in the field, to be changed and sent again.
    const accepted = await onGuess(word);
    // What was typed meanwhile is the next guess.
    if (accepted) setWord((now) => (now === word ? '' : now));
    // What has come of it stands above what a small phone's keyboard leaves.
    if (accepted && isLow && hasTouchScreen) Keyboard.dismiss();
  };
  // Letters are filtered before the text is cut: "cr-4anEd" becomes "CRANED" and then "CRANE",
  // where cutting first would leave "CRA". Anything outside a to z goes, accented letters too.
  // Submitting doesn't blur the field, so the next guess can follow at once.
  return (
    <View style={styles.guess}>
      <TextBox
        {...field}
        value={word}
        onChangeText={(text) =>
          setWord(
            text
              .replace(/[^a-z]/gi, '')
              .toUpperCase()
              .slice(0, WORD_LENGTH),
          )
        }
        placeholder="Your guess"
        accessibilityLabel="Your five-letter guess"
        autoCapitalize="characters"
        autoCorrect={false}
        blurOnSubmit={false}
        onSubmitEditing={guess}
        boxStyle={styles.box}
        style={[styles.input, word !== '' && styles.typed]}
      />
      <Button compact label="Guess" busy={busy} disabled={!isWhole} onPress={guess} />
    </View>
  );
}

/**
 * Five 36 wide tiles, five gaps of 5, the name's margin of 3 and its least width of 34 need 242.
 * In a narrower card the tiles shrink and the name keeps its 34. `typed` applies only to a field
 * with text, which leaves the placeholder in the usual font.
 */
const styles = StyleSheet.create({
  grid: { gap: 5 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  tile: {
    width: 36,
    height: 36,
    flexShrink: 1,
    borderWidth: 1.5,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  onTile: { color: '#FFFFFF' },
  name: { flex: 1, minWidth: 34, marginLeft: 3 },
  guess: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  box: { flex: 1, minWidth: 0, minHeight: 44 },
  input: { minHeight: 41 },
  typed: { fontFamily: font.displayBold, fontSize: 17, letterSpacing: 3 },
});
