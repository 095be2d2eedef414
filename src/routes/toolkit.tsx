import { Redirect } from 'expo-router';

/** Everything that the screens are drawn with, side by side. Only a development build has it. */
export default function ToolkitRoute() {
  if (!__DEV__) return <Redirect href="/" />;
  const { Gallery } = require('@/ui/gallery/Gallery') as typeof import('@/ui/gallery/Gallery');
  return <Gallery />;
}
