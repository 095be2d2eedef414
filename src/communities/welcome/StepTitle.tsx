import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';

/** Read out when it changes: who presses "Next" stays on the button. */
export const StepTitle = ({ text }: { text: string }) => (
  <Text
    display
    size={24}
    accessibilityRole="header"
    accessibilityLiveRegion="polite"
    style={{ color: N.ink, lineHeight: 30 }}
  >
    {text}
  </Text>
);
