import { Redirect } from 'expo-router';

/** Messages of every kind, side by side. Only a development build has them. */
const Gallery = __DEV__
  ? (require('@/messages/gallery/Gallery') as typeof import('@/messages/gallery/Gallery')).Gallery
  : null;

export default function MessagesToolkitRoute() {
  return Gallery ? <Gallery /> : <Redirect href="/" />;
}
