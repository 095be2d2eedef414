import { Redirect } from 'expo-router';

/** Everything that the screens are drawn with, side by side. Only a development build has it. */
const Toolkit = __DEV__
  ? (require('@/ui/toolkit/Toolkit') as typeof import('@/ui/toolkit/Toolkit')).Toolkit
  : null;

export default function ToolkitRoute() {
  return Toolkit ? <Toolkit /> : <Redirect href="/" />;
}
