import { Text } from '@/ui/controls';

/** Read out when it changes: who presses "Next" stays on the button. */
export const StepTitle = ({ text }: { text: string }) => (
  <Text
    display
    size={24}
    accessibilityRole="header"
    accessibilityLiveRegion="polite"
    style={{ lineHeight: 30 }}
  >
    {text}
  </Text>
);
