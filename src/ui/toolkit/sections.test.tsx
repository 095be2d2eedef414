/*
 * Renders several toolkit sections one by one inside a LayerRoot, and fails when one throws while
 * it's drawn or the tree comes out empty.
 */
import { render } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { LayerRoot } from '../layers';
import { Icons, Scenes, Skeletons } from './Art';
import { NightArt } from './NightArt';
import { NightKit } from './NightKit';
import { Sky } from './Sky';

// Jest lifts this above the imports, so the sections already load with the replaced router.
jest.mock('expo-router', () => ({ router: {} }));

test.each<[string, ComponentType]>([
  ['icons', Icons],
  ['scenes', Scenes],
  ['skeletons', Skeletons],
  ['night art', NightArt],
  ['night kit', NightKit],
  ['sky', Sky],
])('%s can be drawn on the phone', (_, Section) => {
  const page = render(
    <LayerRoot>
      <Section />
    </LayerRoot>,
  );
  expect(page.toJSON()).toBeTruthy();
});
