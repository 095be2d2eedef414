import { Component, type ErrorInfo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { reportError } from '@/core/device/errorReports';
import { Button, Text } from '@/ui/controls';

type Props = { bg: string; children: ReactNode };

const STACK_LINES = 12;

/** Shows the crash screen in place of screens that can't be drawn. */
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

  render() {
    if (!this.state.failed) return this.props.children;
    return (
      <View style={[styles.centre, { backgroundColor: this.props.bg }]}>
        <Text display size={24} accessibilityRole="header">
          Something went wrong
        </Text>
        <Text tone="muted" style={styles.text}>
          Quivel hit a problem on this screen. We've been told about it. Try again, and if it keeps happening,
          close Quivel and open it again.
        </Text>
        <Button label="Try again" onPress={() => this.setState({ failed: false })} />
      </View>
    );
  }
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 28, gap: 14 },
  text: { maxWidth: 380, lineHeight: 23, textAlign: 'center', marginBottom: 8 },
});
