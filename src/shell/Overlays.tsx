/*
 * Draws a fixed list of overlays inside OverTheme, which darkens them together while the night
 * side is in front or a call is on screen. Each one stands in an error boundary of its own: if one
 * throws while it renders, it alone is left out and the others stay. They get no props, so
 * whatever an overlay shows it has to find out by itself.
 */
import { CallOverlay } from '@/calls/CallOverlay';
import { CallPip } from '@/calls/pip/CallPip';
import { HomeDock } from '@/communities/homeDock/HomeDock';
import { NightToast } from '@/communities/NightToast';
import { PlusSheets } from '@/conversation/plusMenu/PlusSheets';
import { ViewerHost } from '@/messages/viewer/ViewerHost';
import { ErrorBoundary, leaveOut } from '@/ui/ErrorBoundary';
import { NightOverlay } from '@/ui/flight/NightOverlay';
import { Alerts } from './alerts/Alerts';
import { KeyShortcuts } from './keyboard/KeyShortcuts';
import { TeamNotice } from './notices/TeamNotice';
import { OverTheme } from './OverTheme';
import { WelcomeFlowHost } from './welcome/WelcomeFlowHost';

/** What floats above every signed-in screen. How high each one lies is fixed by the layers. */
const OVERLAYS = [
  HomeDock,
  NightOverlay,
  ViewerHost,
  PlusSheets,
  Alerts,
  WelcomeFlowHost,
  TeamNotice,
  KeyShortcuts,
  CallOverlay,
  CallPip,
  NightToast,
];

export const Overlays = () => (
  <OverTheme>
    {OVERLAYS.map((Overlay, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they never change
      <ErrorBoundary key={at} instead={leaveOut}>
        <Overlay />
      </ErrorBoundary>
    ))}
  </OverTheme>
);
