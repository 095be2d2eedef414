import { integrations } from '@/core/api';
import type { ToolState } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { askAgain, useServer } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { BROWSER_APP_HOST } from '@/rules';
import { BUILT_IN_TOOLS, needsSetUp } from '@/rules/integrations';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { N } from '@/ui/night/palette';
import { Awaited } from '../kit/Awaited';
import { Section } from '../kit/Section';
import { ToggleRow } from '../kit/ToggleRow';
import { INTEGRATIONS } from './keyMenu';

/** What Quivel itself can do in a constellation. */
export function Tools({ cid }: { cid: string }) {
  const { data, ...asked } = useServer([INTEGRATIONS, cid, 'tools'], () => integrations.tools(cid));

  async function turn(toolId: string, enabled: boolean, state?: ToolState) {
    if (enabled && needsSetUp(toolId, state)) {
      cxSay(
        `Set this one up first in Quivel on a computer or ${BROWSER_APP_HOST} (Settings → Integrations).`,
      );
      return;
    }
    const result = await integrations.setTool(cid, toolId, enabled);
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    askAgain([INTEGRATIONS, cid]);
  }

  return (
    <Section title="Quivel tools">
      {data ? (
        <Card>
          {BUILT_IN_TOOLS.map(({ id, name, what }) => (
            <ToggleRow
              key={id}
              label={name}
              accessibilityLabel={`${name} on`}
              sub={what}
              last={id === BUILT_IN_TOOLS.at(-1)?.id}
              value={data.tools[id]?.enabled ?? false}
              onChange={(enabled) => turn(id, enabled, data.tools[id])}
            />
          ))}
        </Card>
      ) : (
        <Awaited {...asked} />
      )}
      <Text size={12} style={{ color: N.faint }}>
        Built in and free. They post as “Quivel”.
      </Text>
    </Section>
  );
}
