import { create } from 'zustand';
import { hasKeyCommands } from '@/core/device/native';
import { onSignOut } from '@/core/session';
import { isTablet } from './layout';

/** What the modifier keys are called here. */
export const MOD = 'Ctrl';
export const ALT = 'Alt';

export const useShortcutSheet = create<{ open: boolean }>()(() => ({ open: false }));

onSignOut(() => useShortcutSheet.setState({ open: false }));

export const openShortcutSheet = () => useShortcutSheet.setState({ open: true });

/** A phone rarely has a keyboard beside it. */
export const showShortcutsInSettings = () => hasKeyCommands() && isTablet;
