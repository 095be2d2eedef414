/*
 * Each choice takes its own path. A GIF, a sticker or a game is waited for until its sending ends,
 * a poll only opens its sheet, and the lantern row sends nothing but flips a flag in what is being
 * written in the chat. A choice that matches none of the four tests ends here without effect.
 */
import { api } from '@/core/api';
import type { ChatGame } from '@/core/records';
import { setLantern, writingIn } from '@/core/stores/writing';
import { GAMES } from '@/rules';
import { type ChoiceItem, chooseFrom } from '@/ui/overlays';
import { loadPopularGifs } from '../gifs/found';
import { sendWithoutEcho } from '../sendWithoutEcho';
import { attachMenu } from '../uploads/attachMenu';
import { sendGif } from './sendGif';
import { openNewPoll } from './sheets';

/** What isn't offered in every chat. */
type Offered = { polls: boolean; lanterns: boolean };

/** Asks what is to be sent beside text, and sends it or opens its sheet. */
export async function plusMenu(chatId: string, { polls, lanterns }: Offered): Promise<void> {
  // Read once, before the menu opens, so a tap sets the opposite of what the row showed.
  const { lantern = false } = writingIn(chatId);
  const lanternRow: ChoiceItem = {
    key: 'lantern',
    label: lantern ? 'Lantern message (on)' : 'Lantern message',
    icon: 'lantern',
    detail: 'Fades away once it’s read',
    checked: lantern,
  };
  // They come while the user still chooses: the sheet opens with its first row.
  loadPopularGifs();
  const choice = await attachMenu(chatId, [
    { key: 'gif', label: 'GIF or sticker', icon: 'gif' },
    ...(polls ? [{ key: 'poll', label: 'Poll', icon: 'poll' } as const] : []),
    { key: 'game', label: 'Play a game', icon: 'gamepad' },
    ...(lanterns ? [lanternRow] : []),
  ]);
  if (choice === 'gif') await sendGif(chatId);
  if (choice === 'poll') openNewPoll(chatId);
  if (choice === 'game') await startGame(chatId);
  if (choice === 'lantern') setLantern(chatId, !lantern);
}

async function startGame(chatId: string): Promise<void> {
  // `kind` becomes the row's key, which is what comes back as the choice. The game's other fields
  // are spread last, so an icon among them would replace the gamepad.
  const items = GAMES.map(({ kind, ...row }): ChoiceItem => ({ key: kind, icon: 'gamepad', ...row }));
  const kind = await chooseFrom(items, 'Play a game');
  if (!kind) return;
  await sendWithoutEcho(
    chatId,
    "Couldn't start the game",
    ['game', kind],
    ({ game }) => game?.kind === kind,
    () => api.startGame(chatId, kind as ChatGame['kind']),
  );
}
