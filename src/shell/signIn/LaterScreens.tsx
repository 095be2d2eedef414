/*
 * Puts off importing the sign-up and forgotten-password screens: each import sits in a function
 * that is handed to Later. The frame that goes with it has the real screen's head and a way back
 * to the login.
 */
import type { ReactNode } from 'react';
import { Later } from '@/ui/Later';
import { AuthHero } from './AuthHero';
import { AuthScreen } from './AuthScreen';
import { backToLogin } from './backToLogin';
import { FORGOT_HEAD, REGISTER_HEAD } from './heads';

/**
 * Kept outside the components, so that each render passes on the same function.
 */
const loadRegister = () => import('./Register');
const loadForgot = () => import('./Forgot');

/** Whoever is signed in has no need of these two. Their heads are there at once. */
export const RegisterLater = () => (
  <Later load={loadRegister} frame={(meanwhile) => <Frame {...REGISTER_HEAD}>{meanwhile}</Frame>}>
    {({ Register }) => <Register />}
  </Later>
);

export const ForgotLater = () => (
  <Later load={loadForgot} frame={(meanwhile) => <Frame {...FORGOT_HEAD}>{meanwhile}</Frame>}>
    {({ Forgot }) => <Forgot />}
  </Later>
);

type Props = typeof REGISTER_HEAD & { children: ReactNode };

const Frame = ({ children, ...head }: Props) => (
  <AuthScreen>
    <AuthHero {...head} onBack={backToLogin} />
    {children}
  </AuthScreen>
);
