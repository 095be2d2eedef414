import { Component, type ErrorInfo, type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { reportError } from '@/core/device/errorReports';
import { Button, Text } from './controls';

type Props = {
  /** Behind the crash screen. */
  bg?: string;
  children: ReactNode;
  /** On the crash screen, what leads away from a screen that fails every time. */
  wayOut?: ReactNode;
  /** Stands in place of what can't be drawn, instead of the crash screen. */
  instead?: (tryAgain: () => void) => ReactNode;
};

const STACK_LINES = 12;
const NEXT_TRY_MS = 5000;

/** Ends only what it holds when that can't be drawn, and shows the crash screen in its place. */
export class ErrorBoundary extends Component<Props, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    const { message, stack } = error instanceof Error ? error : { message: '', stack: '' };
    const ownLines = (stack ?? '').split('\n').slice(0, STACK_LINES).join('\n');
    const report = {
      message: message || String(error),
      stack: `${(componentStack ?? '').trim()}\n---\n${ownLines}`,
    };
    reportError(report, 'screen');
  }

  tryAgain = () => this.setState({ failed: false });

  render() {
    const { bg, children, wayOut, instead } = this.props;
    if (!this.state.failed) return children;
    if (instead) return instead(this.tryAgain);
    return (
      <View style={[styles.centre, { backgroundColor: bg }]}>
        <Text display size={24} accessibilityRole="header">
          Something went wrong
        </Text>
        <Text tone="muted" style={styles.text}>
          Quivel hit a problem on this screen. We've been told about it. Try again, and if it keeps happening,
          close Quivel and open it again.
        </Text>
        <Button label="Try again" onPress={this.tryAgain} />
        {wayOut}
      </View>
    );
  }
}

/** Leaves out what comes and goes by itself, such as an alert: the next one may be drawn again. */
export const leaveOut = (tryAgain: () => void) => <Pause onEnd={tryAgain} />;

function Pause({ onEnd }: { onEnd: () => void }) {
  useEffect(() => {
    const timer = setTimeout(onEnd, NEXT_TRY_MS);
    return () => clearTimeout(timer);
  }, [onEnd]);
  return null;
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 28, gap: 14 },
  text: { maxWidth: 380, lineHeight: 23, textAlign: 'center', marginBottom: 8 },
});
