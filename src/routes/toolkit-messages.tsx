import { Redirect } from 'expo-router';

/** Messages of every kind, side by side. Only a development build has them. */
export default function MessagesToolkitRoute() {
  if (!__DEV__) return <Redirect href="/" />;
  const { Gallery } = require('@/messages/gallery/Gallery') as typeof import('@/messages/gallery/Gallery');
  return <Gallery />;
}
