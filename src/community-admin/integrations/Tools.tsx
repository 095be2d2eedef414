/*
 * Lists the built-in tools with a switch for each. The switches show what the server's answer
 * holds, not a state of their own. A change goes to the server first, is then written into the
 * held answer, and at last the integrations are asked for again.
 */
import { integrations } from '@/core/api';
import type { ToolState } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { doSurely } from '@/core/lostAnswers';
import { askAgain, putAnswer, useServer } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { BROWSER_APP_HOST } from '@/rules';
import { BUILT_IN_TOOLS, needsSetUp } from '@/rules/integrations';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { useBusy } from '@/ui/useBusy';
import { Awaited } from '../kit/Awaited';
import { Section } from '../kit/Section';
import { ToggleRow } from '../kit/ToggleRow';
import { INTEGRATIONS } from './keyMenu';

type Held = { tools: Record<string, ToolState> };

/**
 * Begins like the keys' query, with the two parts that are given to `askAgain`.
 */
const toolsOf = (cid: string) => [INTEGRATIONS, cid, 'tools'];

/** What Quivel itself can do in a constellation. */
export function Tools({ cid }: { cid: string }) {
  const { data, ...asked } = useServer(toolsOf(cid), () => integrations.tools(cid));
  return (
    <Section title="Quivel tools">
      {data ? (
        <Card>
          {BUILT_IN_TOOLS.map((tool) => (
            <ToolRow key={tool.id} cid={cid} tool={tool} state={data.tools[tool.id]} />
          ))}
        </Card>
      ) : (
        <Awaited {...asked} />
      )}
      <Text size={12} tone="faint">
        Built in and free. They post as “Quivel”.
      </Text>
    </Section>
  );
}

/**
 * `state` is missing for a tool that the answer doesn't mention; such a tool shows as off.
 */
type RowProps = { cid: string; tool: (typeof BUILT_IN_TOOLS)[number]; state?: ToolState };

function ToolRow({ cid, tool: { id, name, what }, state }: RowProps) {
  const { busy, run } = useBusy();

  async function turn(enabled: boolean) {
    // Only turning on needs the set-up. Turning off is let through in any state.
    if (enabled && needsSetUp(id, state)) {
      return cxSay(
        `Set this one up first in Quivel on a computer or ${BROWSER_APP_HOST} (Settings → Integrations).`,
      );
    }
    const result = await doSurely(() => integrations.setTool(cid, id, enabled));
    // Nothing was written yet, so after a refusal the switch still shows the old value.
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    // The order of the spreads matters: empty settings are the default, the known state overrides
    // them, and `enabled` comes last so that the new value wins. Without a state, turning on gives
    // `{ settings: {}, enabled: true }`. The other tools are carried over.
    await putAnswer<Held>(toolsOf(cid), (held) => ({
      tools: { ...held?.tools, [id]: { settings: {}, ...state, enabled } },
    }));
    askAgain([INTEGRATIONS, cid]);
  }

  return (
    <ToggleRow
      label={name}
      accessibilityLabel={`${name} on`}
      sub={what}
      last={id === BUILT_IN_TOOLS.at(-1)?.id}
      value={state?.enabled ?? false}
      disabled={busy}
      onChange={(enabled) => run(() => turn(enabled))}
    />
  );
}
