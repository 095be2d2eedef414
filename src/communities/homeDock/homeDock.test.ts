/*
 * Leaving another constellation must keep the very same pin object in the store, and leaving the
 * pin's own must clear it.
 */
import type { NebulaPin } from '@/core/constellationRecords';
import { leftConstellation } from '@/core/stores/leaving';
import { useHomeDock } from './homeDock';

test('a pinned nebula closes once I am out of its constellation', () => {
  const nebula = { constellationId: 'quay' } as NebulaPin;
  useHomeDock.setState({ nebula });
  leftConstellation('other');
  expect(useHomeDock.getState().nebula).toBe(nebula);
  leftConstellation('quay');
  expect(useHomeDock.getState().nebula).toBeNull();
});
