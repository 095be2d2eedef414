import type { ComponentProps } from 'react';
import { Field } from '@/ui/controls';

type Props = Omit<ComponentProps<typeof Field>, 'onSubmitEditing'> & { onSubmit?: () => void };

/** Asks for the password of the account, without which nothing that guards it changes. */
export const PasswordField = ({ onSubmit, ...field }: Props) => (
  <Field
    label="Your password"
    secure
    autoCapitalize="none"
    autoCorrect={false}
    autoComplete="current-password"
    returnKeyType="go"
    blurOnSubmit={false}
    onSubmitEditing={onSubmit}
    {...field}
  />
);
