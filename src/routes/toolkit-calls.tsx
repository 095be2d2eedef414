import { Redirect } from 'expo-router';

/** The call screen without a call. Only a development build has it. */
const Gallery = __DEV__
  ? (require('@/calls/gallery/Gallery') as typeof import('@/calls/gallery/Gallery')).Gallery
  : null;

export default function CallsToolkitRoute() {
  return Gallery ? <Gallery /> : <Redirect href="/" />;
}
