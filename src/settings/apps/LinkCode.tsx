/*
 * Takes a six-digit code, asks the server what it stands for, and swaps the form for LinkPreview
 * once there is an answer. Typing and the Next button both end in the same lookup, which starts by
 * itself as soon as the code is complete. `asked` ties an answer to the code it was asked for, so
 * one that arrives after further typing is dropped.
 */
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { previewGameLink } from '@/core/api/outside';
import type { GameLinkPreview } from '@/core/records';
import { LINK_CODE_MINUTES, normalizeLinkCode } from '@/rules/gameLinks';
import { Button, Notice, Text } from '@/ui/controls';
import { Screen } from '@/ui/Screen';
import { CodeField } from './CodeField';
import { LinkPreview } from './LinkPreview';

const LENGTH = 6;

/** Links a player in a game to this account, by the code that the game shows. */
export function LinkCode() {
  const [digits, setDigits] = useState('');
  const [error, setError] = useState<string | null>(null);
  /** With the code that it's about. */
  const [found, setFound] = useState<{ code: string; preview: GameLinkPreview } | null>(null);
  const [busy, setBusy] = useState(false);
  /** The code whose answer is still wanted. */
  const asked = useRef<string | null>(null);

  async function look(typed: string) {
    const code = normalizeLinkCode(typed);
    // An incomplete code sends nothing, and pressing Next while the same code is being looked up
    // doesn't ask twice.
    if (!code || asked.current === code) return;
    asked.current = code;
    setBusy(true);
    setError(null);
    const result = await previewGameLink(code);
    // By now the user may have typed something else. With 111111 asked and 11111 in the field,
    // `asked` is null and this answer must touch neither the error nor the busy state.
    if (asked.current !== code) return;
    // Cleared on a refusal too, so that Next can ask for the same code again.
    asked.current = null;
    setBusy(false);
    if (result.ok) setFound({ code, preview: result.data });
    else setError(result.message);
  }

  function type(text: string) {
    const next = text.replace(/\D/g, '').slice(0, LENGTH);
    setError(null);
    // A change that leaves the digits the same, such as an added space, only clears the error.
    // Going on would drop a lookup that is still right.
    if (next === digits) return;
    setDigits(next);
    asked.current = null;
    setBusy(false);
    look(next);
  }

  return (
    <Screen title="Link a game server" contentStyle={styles.content}>
      {found ? (
        <LinkPreview {...found} />
      ) : (
        <>
          <Text tone="muted" style={styles.centred}>
            Type the code the game is showing you.
          </Text>
          <CodeField digits={digits} onChange={type} onSubmit={() => look(digits)} />
          <Text size={14} tone="muted" style={styles.centred}>
            {`Codes work once, for ${LINK_CODE_MINUTES} minutes.`}
          </Text>
          {error && <Notice>{error}</Notice>}
          <Button label="Next" busy={busy} disabled={digits.length < LENGTH} onPress={() => look(digits)} />
        </>
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { maxWidth: 480, paddingHorizontal: 24, gap: 16 },
  centred: { textAlign: 'center' },
});
