import { createElement, useState } from 'react';
// @ts-expect-error: nothing else here needs its types
import { createRoot } from 'react-dom/client';
// @ts-expect-error: in a browser, this is React Native
import * as ReactNativeWeb from 'react-native-web';

/** Runs in a page of the bench: a button that opens nothing but React Native's own list, with a plain line a message. */

const { FlatList, Text, View } = ReactNativeWeb as typeof import('react-native');

type Row = { id: string; text: string };
type Page = { count: number; add?: (text: string) => void };

const keyOf = ({ id }: Row) => id;
const renderItem = ({ item: { text } }: { item: Row }) =>
  createElement(View, { style: { padding: 11 }, 'aria-label': text }, createElement(Text, null, text));

function BareList({ page }: { page: Page }) {
  const [rows, setRows] = useState(() =>
    Array.from({ length: page.count }, (_, at): Row => ({ id: `${at}`, text: `Message ${page.count - at}` })),
  );
  page.add = (text) => setRows((held) => [{ id: text, text }, ...held]);
  const list = createElement(FlatList<Row>, { inverted: true, data: rows, keyExtractor: keyOf, renderItem });
  return createElement(View, { style: { height: '100vh' as never } }, list);
}

function Switch({ page }: { page: Page }) {
  const [isOpen, setOpen] = useState(false);
  const button = createElement('button', { type: 'button', onClick: () => setOpen(!isOpen) }, 'Switch');
  return createElement('div', null, button, isOpen && createElement(BareList, { page }));
}

const page: Page = { count: 0 };
Object.assign(window, { page });
createRoot(document.body.appendChild(document.createElement('div'))).render(createElement(Switch, { page }));
