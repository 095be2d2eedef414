import { create } from 'zustand';
import { prefs } from './storage';

/** Whose welcome flow is to be shown now. */
export const useWelcome = create<{ userId: string | null }>()(() => ({ userId: null }));

const preference = (userId: string) => `welcomeFlow.${userId}`;

export async function startWelcome(userId: string): Promise<void> {
  useWelcome.setState({ userId });
  await prefs.set(preference(userId), 'waiting');
}

/** A flow that was left half way comes back at the next sign-in on this phone. */
export async function resumeWelcome(userId: string): Promise<void> {
  if (useWelcome.getState().userId === userId) return;
  const saved = await prefs.get<string | null>(preference(userId), null);
  if (saved === 'waiting') useWelcome.setState({ userId });
}

export async function finishWelcome(userId: string): Promise<void> {
  useWelcome.setState({ userId: null });
  await prefs.set(preference(userId), 'done');
}
