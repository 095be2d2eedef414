import { Redirect } from 'expo-router';

/** Everything that the screens are drawn with, side by side. Only a development build has it. */
const Gallery = __DEV__
  ? (require('@/ui/gallery/Gallery') as typeof import('@/ui/gallery/Gallery')).Gallery
  : null;

export default function ToolkitRoute() {
  return Gallery ? <Gallery /> : <Redirect href="/" />;
}
