import { create } from 'zustand';

/** Whether the app is only a small window above others now. */
export const useSmallWindow = create<{ is: boolean }>()(() => ({ is: false }));
