/*
 * Loads the sheet's code only when it is to be shown, and holds its place with a modal that can
 * already be closed.
 */
import type { ComponentProps } from 'react';
import { Later } from '@/ui/Later';
import { NightModal } from '@/ui/night/NightModal';
import type { CreateJoinSheet } from './CreateJoinSheet';

export const loadEntrance = () => import('../entrance');

/**
 * `CreateJoinSheet` is imported above as a type only, which doesn't load its code.
 */
export const LaterCreateJoinSheet = (props: ComponentProps<typeof CreateJoinSheet>) => (
  <Later
    load={loadEntrance}
    frame={(meanwhile) => (
      <NightModal top={58} accessibilityLabel="Create a constellation" onClose={props.onClose}>
        {meanwhile}
      </NightModal>
    )}
  >
    {({ CreateJoinSheet }) => <CreateJoinSheet {...props} />}
  </Later>
);
