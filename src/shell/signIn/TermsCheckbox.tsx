/*
 * Asks for consent to the terms, with links to both texts. The parent holds the value. The visible
 * sentence stands beside the checkbox and not in it, so the checkbox has the same words as its
 * label, and a press on the sentence toggles the value too.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { linkText } from '@/platform/buttons';
import { described } from '@/platform/fields';
import { PRIVACY_URL, TERMS_URL } from '@/rules';
import { Checkbox, Text } from '@/ui/controls';

type Props = { value: boolean; onChange: (value: boolean) => void; error?: string };

export function TermsCheckbox({ value, onChange, error }: Props) {
  // Names the error line, so that the checkbox can point to it; without an error there is no such
  // line.
  const about = useId();
  return (
    <View>
      <View style={styles.row}>
        <Checkbox
          value={value}
          onChange={onChange}
          label="I agree to the Terms and Privacy Policy"
          {...described(about, error, true)}
        />
        <Text size={14} tone="ink2" onPress={() => onChange(!value)} style={styles.text}>
          I agree to the <Link url={TERMS_URL}>Terms</Link> and <Link url={PRIVACY_URL}>Privacy Policy</Link>
        </Text>
      </View>
      {error && (
        <Text nativeID={about} size={13} weight="medium" tone="danger" accessibilityLiveRegion="polite">
          {error}
        </Text>
      )}
    </View>
  );
}

/**
 * Text within text, so that a link wraps along with the sentence around it.
 */
const Link = ({ url, children }: { url: string; children: string }) => (
  <Text size={14} weight="bold" tone="accent" {...linkText(url)}>
    {children}
  </Text>
);

/**
 * A single line is 20 + 2 × 7 = 34 high, which gives the sentence more room for a finger.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  text: { flex: 1, lineHeight: 20, paddingVertical: 7 },
});
