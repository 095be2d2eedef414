import { create } from 'zustand';

/** When the keyboard last asked for the search over the chats, in ms; 0 before. */
export const useSearchFocus = create<{ at: number }>()(() => ({ at: 0 }));

export const requestSearchFocus = () => useSearchFocus.setState({ at: Date.now() });
