/*
 * Puts the built-in tools and the API keys of one constellation on a settings page, inside
 * `OnlyForEditors`. Both sections have the constellation's id in their React key, so another
 * constellation remounts them and drops local state, such as a secret on show.
 */
import { OnlyForEditors } from '../kit/OnlyForEditors';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { useAskOnReturn } from '../kit/useAskOnReturn';
import { Keys } from './Keys';
import { INTEGRATIONS } from './keyMenu';
import { Tools } from './Tools';

const TITLE = 'Integrations';

export function IntegrationsScreen({ cid }: { cid: string }) {
  useAskOnReturn(INTEGRATIONS, cid);
  return (
    <SettingsOf cid={cid} title={TITLE}>
      {(c) => (
        <SettingsScreen title={TITLE}>
          <OnlyForEditors c={c} what="manage its integrations">
            <Tools key={`tools ${cid}`} cid={cid} />
            <Keys key={`keys ${cid}`} cid={cid} />
          </OnlyForEditors>
        </SettingsScreen>
      )}
    </SettingsOf>
  );
}
