import type { Page } from '@playwright/test';
import { expect, test } from './test';

const message = (page: Page, text: string) => page.getByRole('group', { name: new RegExp(`: ${text}, `) });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('what I change shows at once and stays, however late the server answers', async ({ as, control }) => {
  const { chats } = await control<{ chats: Record<string, string> }>('seed', {
    people: [{ username: 'rosa' }, { username: 'sven' }],
    friendships: [['rosa', 'sven']],
    chats: [{ key: 'chat', members: ['rosa', 'sven'] }],
    messages: [{ chat: 'rosa+sven', from: 'rosa', body: 'Old words' }],
  });
  const path = `/conversations/${chats.chat}`;
  const rosa = await as('rosa');
  const refresh = async () => {
    await control('emit', { to: ['rosa'], event: 'conversations:changed' });
    await rosa.waitForResponse((response) => response.url().endsWith('/conversations'));
  };

  await control('answer', { method: 'PUT', path: `${path}/pin`, hold: 'pin' });
  await rosa.getByRole('button', { name: /^sven/i }).click({ button: 'right' });
  await button(rosa, 'Pin to the top').click();
  await refresh();
  await expect(rosa.getByText('Pinned')).toBeVisible();
  await control('release', { hold: 'pin' });

  await rosa.getByRole('button', { name: /^sven/i }).click();
  await control('answer', { method: 'PATCH', path: `${path}/messages/*`, hold: 'edit' });
  await message(rosa, 'Old words').click({ button: 'right' });
  await button(rosa, 'Edit').click();
  await rosa.getByRole('textbox').fill('New words');
  await button(rosa, 'Save edit').click();
  await refresh();
  await expect(message(rosa, 'New words')).toBeVisible();
  await control('release', { hold: 'edit' });
});

test('a reload loses neither a half-written text nor a message that is on its way', async ({
  as,
  control,
}) => {
  const { chats } = await control<{ chats: Record<string, string> }>('seed', {
    people: [{ username: 'tom' }, { username: 'uma' }],
    friendships: [['tom', 'uma']],
    chats: [{ key: 'chat', members: ['tom', 'uma'] }],
  });
  const [tom, uma] = [
    await as('tom', { path: `/chat/${chats.chat}` }),
    await as('uma', { path: `/chat/${chats.chat}` }),
  ];
  const send = { method: 'POST', path: `/conversations/${chats.chat}/messages` };
  await control('answer', { ...send, hold: 'for ever' });
  const field = tom.getByRole('textbox');
  await field.fill('On its way');
  await button(tom, 'Send').click();
  await field.fill('Half a sen');
  await tom.reload();
  await expect(field).toHaveValue('Half a sen');
  await expect(message(uma, 'On its way')).toHaveCount(1);
  await expect(message(tom, 'On its way')).toHaveCount(1);
});
