/*
 * Shows a piece of code with coloured syntax under a header that has its language and a copy
 * button. The code is split into tokens by kind, and each kind has a fixed colour that suits the
 * dark panel. Long lines scroll sideways instead of wrapping. A long press on the code is handed
 * to the caller, since the code takes presses itself.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { skipTab } from '@/platform/buttons';
import { type CodeKind, codeLanguage, highlightCode } from '@/rules';
import { font } from '@/ui/theme';
import { useCopy } from '@/ui/useCopy';

/**
 * Inline code in `Formatted` uses this font too.
 */
export const MONO = 'monospace';

/**
 * The record must name every `CodeKind`, so a new kind doesn't compile until it has a colour. The
 * colours leave the theme aside because the panel's background does so as well.
 */
const COLORS: Record<CodeKind, string> = {
  plain: '#F5EDE6',
  kw: '#FF9E64',
  str: '#A6E3A1',
  num: '#F5C2E7',
  com: '#A8968A',
  lit: '#89DCEB',
  key: '#8CB8FF',
  fn: '#F9E2AF',
  tag: '#F38BA8',
  punc: '#D9C2B1',
};

type Props = { lang: string | null; code: string; onLongPress?: () => void };

/** Code on a dark panel of its own, the same in every theme. */
export function CodeBlock({ lang, code, onLongPress }: Props) {
  // The family is worked out from the given language and the code together. The header prefers
  // `lang` as it was written; without one it says "json" if the family is that, and otherwise
  // "code".
  const family = codeLanguage(lang, code);
  // Plain tokens are drawn as bare strings that inherit the outer text's colour, so only the
  // coloured ones cost an element and need a key.
  const tokens = highlightCode(code, family);
  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        <Text selectable={false} numberOfLines={1} style={styles.language}>
          {lang ?? (family === 'json' ? 'json' : 'code')}
        </Text>
        <CopyButton code={code} />
      </View>
      <ScrollView horizontal keyboardShouldPersistTaps="handled" showsHorizontalScrollIndicator={false}>
        <Pressable {...skipTab} delayLongPress={350} onLongPress={onLongPress} style={styles.body}>
          <Text selectable={false} style={styles.code}>
            {tokens.map(({ k, text }, index) =>
              k === 'plain' ? (
                text
              ) : (
                <Text
                  // biome-ignore lint/suspicious/noArrayIndexKey: a token is known by its place
                  key={index}
                  style={[{ color: COLORS[k] }, k === 'com' && styles.comment]}
                >
                  {text}
                </Text>
              ),
            )}
          </Text>
        </Pressable>
      </ScrollView>
    </View>
  );
}

/**
 * The "Copied" state lives in this small component, so a tap redraws the button and not all the
 * tokens. It copies the code as it came, without regard to the tokens.
 */
function CopyButton({ code }: { code: string }) {
  const { copied, copy } = useCopy();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="Copy code"
      hitSlop={6}
      onPress={() => copy(code)}
      style={({ pressed }) => [styles.copy, pressed && styles.pressed]}
    >
      <Text selectable={false} accessibilityLiveRegion="polite" style={styles.copyText}>
        {copied ? 'Copied' : 'Copy'}
      </Text>
    </Pressable>
  );
}

/**
 * `overflow` clips the header and the scrolling code to the rounded corners. The padding of `body`
 * lies inside the scroll view and moves along with the code.
 */
const styles = StyleSheet.create({
  panel: {
    backgroundColor: '#1C1210',
    borderWidth: 1,
    borderColor: '#3A2A22',
    borderRadius: 12,
    overflow: 'hidden',
    marginVertical: 2,
  },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingLeft: 12,
    borderBottomWidth: 1,
    borderBottomColor: '#3A2A22',
  },
  language: { fontFamily: MONO, fontSize: 12, color: '#B8A699', flexShrink: 1 },
  copy: { paddingHorizontal: 12, paddingVertical: 7 },
  pressed: { opacity: 0.6 },
  copyText: { fontFamily: font.bodyBold, fontSize: 12, color: '#F5EDE6' },
  body: { paddingHorizontal: 12, paddingVertical: 10 },
  code: { fontFamily: MONO, fontSize: 13, lineHeight: 20, color: COLORS.plain },
  comment: { fontStyle: 'italic' },
});
