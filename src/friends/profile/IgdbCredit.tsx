/*
 * Draws the credit as small muted link text; its wording and its target both come from the rules,
 * so neither is repeated here.
 */
import { StyleSheet, View } from 'react-native';
import { linkText } from '@/platform/buttons';
import { IGDB_URL } from '@/rules';
import { IGDB_CREDIT } from '@/rules/profiles';
import { Text } from '@/ui/controls';

/** Owed wherever covers are shown. */
export const IgdbCredit = () => (
  <View style={styles.box}>
    <Text size={11} tone="muted" style={styles.link} {...linkText(IGDB_URL)}>
      {IGDB_CREDIT}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  box: { minHeight: 32, justifyContent: 'center' },
  link: { paddingVertical: 8 },
});
