import { useNavigation } from 'expo-router';
import { address } from '@/ui/front';
import { goBack } from '@/ui/Screen';
import { leaveForms } from '@/ui/unsavedForms';

/** Closes the profile, and opens something in its place. A second tap would close the screen beneath as well. */
export function useLeave() {
  const navigation = useNavigation();
  return (open?: () => void) => {
    if (!navigation.isFocused()) return;
    leaveForms(address(), () => {
      goBack();
      open?.();
    });
  };
}
