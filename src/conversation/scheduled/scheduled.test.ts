import { withEdits } from './scheduled';

const item = (id: string, edited?: string) => ({ id, body: 'Cake', sendAt: '', failed: null, edited });

test('what went out while I changed it stays, and what I only looked at goes', () => {
  const held = [item('changed', 'Pie'), item('opened', 'Cake'), item('waits', 'Tart'), item('sent')];
  const told = [{ ...item('waits'), body: 'Cakes' }, item('new')].map(({ edited, ...told }) => told);
  expect(withEdits(held, told)).toEqual([
    item('changed', 'Pie'),
    { ...item('waits', 'Tart'), body: 'Cakes' },
    item('new'),
  ]);
});
