import { Text } from '@/ui/controls';

/** Why a form of the night side wasn't taken. */
export const SheetError = ({ text }: { text: string | null }) =>
  text && (
    <Text
      size={14}
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      tone="danger"
      style={{ textAlign: 'center' }}
    >
      {text}
    </Text>
  );
