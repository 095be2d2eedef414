import { Redirect } from 'expo-router';

/** Messages of every kind, side by side. Only a development build has them. */
const Toolkit = __DEV__
  ? (require('@/messages/toolkit/Toolkit') as typeof import('@/messages/toolkit/Toolkit')).Toolkit
  : null;

export default function MessagesToolkitRoute() {
  return Toolkit ? <Toolkit /> : <Redirect href="/" />;
}
