import { Redirect } from 'expo-router';

/** The call screen without a call. Only a development build has it. */
const Toolkit = __DEV__
  ? (require('@/calls/toolkit/Toolkit') as typeof import('@/calls/toolkit/Toolkit')).Toolkit
  : null;

export default function CallsToolkitRoute() {
  return Toolkit ? <Toolkit /> : <Redirect href="/" />;
}
