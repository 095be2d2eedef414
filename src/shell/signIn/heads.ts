/**
 * Holds the fixed titles and subtitles for joining and password recovery.
 */
export const REGISTER_HEAD = { title: 'Join Quivel', subtitle: 'Your friends are one step away.' };

export const FORGOT_HEAD = {
  title: 'Forgot your password?',
  subtitle: "We'll email you a link to choose a new one.",
};
