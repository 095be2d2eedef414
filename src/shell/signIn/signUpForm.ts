import { birthdayProblem, displayNameProblem, passwordProblem, usernameProblem } from '@/rules';
import type { UsernameCheck } from './useUsernameCheck';

export type SignUpForm = {
  email: string;
  username: string;
  displayName: string;
  password: string;
  /** YYYY-MM-DD, or "" until one is chosen. */
  birthday: string;
  inviteCode: string;
  acceptsTerms: boolean;
};

export const emptyForm: SignUpForm = {
  email: '',
  username: '',
  displayName: '',
  password: '',
  birthday: '',
  inviteCode: '',
  acceptsTerms: false,
};

/** By field, the server's names for them; "form" for the whole. */
export type Problems = Partial<
  Record<
    'email' | 'username' | 'displayName' | 'password' | 'birthday' | 'inviteCode' | 'acceptTerms' | 'form',
    string
  >
>;

/** What is wrong with the form, all of it at once. */
export function problemsOf(form: SignUpForm, username: UsernameCheck, needsInvite: boolean): Problems {
  const problems = {
    email: /^\S+@\S+\.\S+$/.test(form.email.trim()) ? null : 'Enter your email address.',
    username: usernameProblem(form.username.trim()) ?? (username.is === 'taken' ? username.message : null),
    displayName: displayNameProblem(form.displayName.trim()),
    password: passwordProblem(form.password),
    birthday: birthdayProblem(form.birthday),
    inviteCode: needsInvite && !form.inviteCode.trim() ? 'Enter your invite code.' : null,
    acceptTerms: form.acceptsTerms ? null : 'Please agree to the Terms and Privacy Policy.',
  };
  return Object.fromEntries(Object.entries(problems).filter(([, problem]) => problem !== null));
}

/** What is still wrong: a problem belongs to what it judged, and goes when that is changed. */
export const stillWrong = (problems: Problems, judged: SignUpForm, form: SignUpForm): Problems =>
  Object.fromEntries(
    Object.entries(problems).filter(([field]) => {
      const name = field === 'acceptTerms' ? 'acceptsTerms' : (field as keyof SignUpForm | 'form');
      return name === 'form' ? form === judged : form[name] === judged[name];
    }),
  );
