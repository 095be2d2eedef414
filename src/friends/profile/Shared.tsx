/*
 * Turns one server answer into content, a refusal line, an error with a retry, or a loading sign.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { firstName } from '@/core/format';
import { type ApiFailure, isRefusal } from '@/core/http';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';

type Props<Data> = {
  asked: { data?: Data; problem: ApiFailure | null; reload: () => void };
  /** Whose it is. */
  name: string;
  children: (data: Data) => ReactNode;
};

/** What somebody shows to some and not to others. */
export function Shared<Data extends { shown: boolean }>({ asked, name, children }: Props<Data>) {
  const { data, problem, reload } = asked;
  // The order matters: data that may be shown is drawn even if a problem stands beside it. Data
  // with `shown` false and a refusal by the server read the same to the viewer, and only other
  // problems offer a retry.
  if (data?.shown) return children(data);
  if (data || (problem && isRefusal(problem)))
    return <Quiet text={`${firstName(name, name)} keeps this to themselves.`} />;
  if (problem) return <NotLoaded text={problem.message} onTryAgain={reload} />;
  return <Loading small />;
}

export const Quiet = ({ text }: { text: string }) => (
  <Text size={14} tone="muted" style={styles.quiet}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  quiet: { paddingVertical: 12 },
});
