import { sendWriting } from '@/conversation/composer/send';
import { integrations } from '@/core/api';
import type { ConstellationDetail, Nebula, SlashCommand } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { onLive } from '@/core/live/bus';
import { doUnseen } from '@/core/lostAnswers';
import type { Message } from '@/core/records';
import { askAgain, useServer } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { endWriting, returnWords, writingIn } from '@/core/stores/writing';
import { parseSlashCommand } from '@/rules/slashCommands';

const keyOf = (cid: string) => ['commands', cid];

// Messages and who is there change a constellation all the time, and its bots never.
onLive((kind, payload) => {
  if (kind === 'cx' && payload.type === 'constellation:updated') askAgain(keyOf(payload.constellationId));
});

const NONE: SlashCommand[] = [];

const MAYBE_HEARD = "Quivel didn't answer. The bot may have heard you: look before you try again.";

/** What the bots of a constellation answer. */
export function useCommands({ id, members }: Pick<ConstellationDetail, 'id' | 'members'>): SlashCommand[] {
  const hasBots = members.some(({ user }) => user.bot);
  const ask = hasBots ? () => integrations.commands(id) : undefined;
  const { data } = useServer(keyOf(id), ask, { told: true });
  return (hasBots && data?.commands) || NONE;
}

type Place = Pick<Nebula, 'id' | 'conversationId'>;

/** Sends what is written in a nebula, to a bot if that is whom it's for. */
export function sendInNebula(cid: string, n: Place, text: string, commands: readonly SlashCommand[]): void {
  const { conversationId: chatId } = n;
  const name = writingIn(chatId).tray?.length ? undefined : parseSlashCommand(text)?.name;
  if (commands.some((command) => command.name === name)) {
    endWriting(chatId);
    runCommand(cid, n, text);
  } else {
    sendWriting(chatId);
  }
}

/** One that fails is given back, in front of what was written since. */
async function runCommand(cid: string, { id, conversationId }: Place, text: string): Promise<void> {
  const result = await doUnseen(() => integrations.runCommand(cid, id, text), MAYBE_HEARD);
  if (!result.ok) {
    returnWords(conversationId, text);
    cxSay(result.message);
  } else if (!result.data.delivered) {
    cxSay("The bot didn't answer. It may be offline.");
  }
}

export async function pressButton(cid: string, { id }: Message, buttonId: string): Promise<void> {
  const result = await doUnseen(() => integrations.clickButton(cid, id, buttonId), MAYBE_HEARD);
  if (!result.ok) return cxSay(result.message);
  if (!result.data.delivered) return cxSay("The bot didn't answer. Try again in a moment.");
  haptic.success();
  if (result.data.message) cxSay(result.data.message);
}
