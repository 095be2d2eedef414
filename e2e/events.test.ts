/*
 * Opens one seeded event as two people and answers from both pages, where the count in a button's
 * name is common to both while its checked state is each person's own.
 */
import type { Page } from '@playwright/test';
import { button, expect, test } from './test';

const answer = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });

test('two people answer an event, and each sees the other’s answer', async ({ as, control }) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['ebba', 'emre'].map((username) => ({ username })),
    constellations: [
      {
        name: 'Allotment',
        owner: 'ebba',
        members: { emre: [] },
        events: [{ title: 'Digging day', startsInMs: 3 * 86_400_000 }],
      },
    ],
  });
  const path = `/constellations/${constellations[0]}`;
  const [ebba, emre] = [await as('ebba', { path }), await as('emre', { path })];
  for (const page of [ebba, emre]) {
    await button(page, /^general/).click();
    await expect(page.getByTestId('messages').getByText('Digging day').first()).toBeVisible();
  }
  await answer(emre, 'Going · 0').click();
  await expect(answer(emre, 'Going · 1')).toBeChecked();
  // Ebba's page shows the new count, but Emre's answer mustn't be marked as hers.
  await expect(answer(ebba, 'Going · 1')).not.toBeChecked();
  await answer(ebba, 'Maybe · 0').click();
  await expect(emre.getByText('1 going · 1 maybe')).toBeVisible();

  // Pressed again, an answer is taken back.
  await answer(emre, 'Going · 1').click();
  await expect(ebba.getByText('0 going · 1 maybe')).toBeVisible();
  await expect(answer(emre, 'Going · 0')).not.toBeChecked();
});
