import { router } from 'expo-router';
import { openPlace } from '@/navigation';

/** Leaves the profile and flies there. */
export function openConstellation(constellationId: string): void {
  if (router.canGoBack()) router.back();
  // The screen beneath has to be in front before another one can open above it.
  setTimeout(() => openPlace({ constellationId, nebulaId: null }), 60);
}
