/*
 * Lists the API keys of a constellation, opens a menu for each and leads to the form for a new
 * one. The list comes from the server, while the secret of a reset key lives only in local state:
 * the menu hands it over, the sheet shows it, and closing the sheet clears it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { integrations } from '@/core/api';
import type { ApiKey } from '@/core/constellationRecords';
import { useServer } from '@/core/serverData';
import { openNewKey } from '@/navigation';
import { BROWSER_APP_HOST, plural } from '@/rules';
import { apiKeyShown, INTEGRATION_SCOPES } from '@/rules/integrations';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Card, Row } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { Awaited } from '../kit/Awaited';
import { Section } from '../kit/Section';
import { INTEGRATIONS, lastUse, openKeyMenu } from './keyMenu';
import { SecretSheet } from './SecretSheet';

/** The keys that bots come in with. */
export function Keys({ cid }: { cid: string }) {
  // Starts with the same two parts that keyMenu.ts passes to `askAgain` after a reset or a delete.
  // `asked` is the rest of the result, for `Awaited`.
  const { data, ...asked } = useServer([INTEGRATIONS, cid, 'keys'], () => integrations.load(cid));
  // Null means that no sheet is open.
  const [secret, setSecret] = useState<string | null>(null);
  const now = useNow(60_000);
  // Undefined and empty differ: without data `Awaited` stands here, while an empty list brings the
  // text about having no keys.
  const keys = data?.keys;
  return (
    <Section title="Bots & API keys">
      {!keys && <Awaited {...asked} />}
      {keys?.length === 0 && (
        <Text size={14} tone="ink2">
          No keys yet. Make one for your game server's whitelist script or a bot.
        </Text>
      )}
      {keys && keys.length > 0 && (
        <Card>
          {keys.map((key) => (
            <Row
              key={key.id}
              chevron
              last={key === keys.at(-1)}
              icon={<BotBadge />}
              label={key.name}
              sub={`${apiKeyShown(key.prefix)} · ${lastUse(key.lastUsedAt, now)} · ${plural(key.scopes.length, 'permission')}`}
              accessibilityLabel={`${key.name}, ${lastUse(key.lastUsedAt, now)}. ${scopeNames(key)}`}
              onPress={() => openKeyMenu(cid, key, setSecret)}
            />
          ))}
        </Card>
      )}
      <NightButton kind="outline" label="New API key" icon="plus" onPress={() => openNewKey(cid)} />
      <Text size={12} tone="faint">
        Webhooks and the Activity log are on this page in Quivel on a computer or {BROWSER_APP_HOST}.
      </Text>
      {secret !== null && (
        <SecretSheet title="Copy your new key now" secret={secret} onDone={() => setSecret(null)} />
      )}
    </Section>
  );
}

/**
 * A scope that `INTEGRATION_SCOPES` doesn't know is read out by its id instead of being left out.
 */
const scopeNames = ({ scopes }: ApiKey) =>
  scopes.map((scope) => INTEGRATION_SCOPES.find(({ id }) => id === scope)?.name ?? scope).join(', ');

/**
 * Hidden from screen readers, as the row has a label of its own. The letters don't scale with the
 * system's text size, because the box is fixed at 36 by 36.
 */
const BotBadge = () => (
  <View aria-hidden style={styles.badge}>
    <Text size={10} weight="bold" allowFontScaling={false} style={styles.bot}>
      BOT
    </Text>
  </View>
);

const styles = StyleSheet.create({
  badge: {
    width: 36,
    height: 36,
    borderRadius: 10,
    backgroundColor: '#12343d',
    alignItems: 'center',
    justifyContent: 'center',
  },
  bot: { color: '#7fd4e8', letterSpacing: 0.5 },
});
