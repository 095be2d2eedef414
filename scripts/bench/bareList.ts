import { LegendList } from '@legendapp/list/react';
import { createElement, useState } from 'react';
// @ts-expect-error: nothing else here needs its types
import { createRoot } from 'react-dom/client';

/** Runs in a page of the bench: a button that opens nothing but the list that chats use, with a line of text a message. */

type Row = { id: string; text: string };
type Page = { count: number; add?: (text: string) => void };

function BareList({ page }: { page: Page }) {
  const [rows, setRows] = useState(() =>
    Array.from({ length: page.count }, (_, at): Row => ({ id: `${at}`, text: `Message ${at + 1}` })),
  );
  page.add = (text) => setRows((held) => [...held, { id: text, text }]);
  return createElement(LegendList<Row>, {
    data: rows,
    keyExtractor: ({ id }) => id,
    renderItem: ({ item }) =>
      createElement('div', { style: { padding: 11 }, 'aria-label': item.text }, item.text),
    estimatedItemSize: 40,
    initialScrollAtEnd: true,
    maintainScrollAtEnd: true,
    style: { height: '100vh' },
  });
}

function Switch({ page }: { page: Page }) {
  const [isOpen, setOpen] = useState(false);
  const button = createElement('button', { type: 'button', onClick: () => setOpen(!isOpen) }, 'Switch');
  return createElement('div', null, button, isOpen && createElement(BareList, { page }));
}

const page: Page = { count: 0 };
Object.assign(window, { page });
createRoot(document.body.appendChild(document.createElement('div'))).render(createElement(Switch, { page }));
