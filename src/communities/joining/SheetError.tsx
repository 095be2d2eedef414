import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';

/** Why a form of the night side wasn't taken. */
export const SheetError = ({ text }: { text: string | null }) =>
  text && (
    <Text
      size={14}
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      style={{ color: N.redText, textAlign: 'center' }}
    >
      {text}
    </Text>
  );
