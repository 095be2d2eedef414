/*
 * Prepares the app as the module loads, then draws nothing until the start-up work, the fonts and
 * the session are all settled. After that it puts the stack of screens at the bottom, and the
 * overlays, sheets, dialogs, photo cropper and notices beside it. Whether somebody is signed in
 * decides two things at once: which group of routes exists, and whether SignedIn is mounted, which
 * starts the services.
 */
import { usePathname } from 'expo-router';
import * as SplashScreen from 'expo-splash-screen';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { type ReactElement, useEffect, useState } from 'react';
import { WithCallStrip } from '@/calls/WithCallStrip';
import { noteWhere } from '@/core/device/errorReports';
import { useSession } from '@/core/session';
import { useFontsReady } from '@/platform/fonts';
import { Stack } from '@/platform/Stack';
import { SystemBars } from '@/platform/SystemBars';
import { DialogHost } from '@/ui/DialogHost';
import { ErrorBoundary, leaveOut } from '@/ui/ErrorBoundary';
import { LayerRoot } from '@/ui/layers';
import { onlyInFront } from '@/ui/Reachable';
import { SheetHost } from '@/ui/SheetHost';
import { followSystemLooks, useTheme } from '@/ui/theme';
import { Paused } from './notices/Paused';
import { UpdateRequired } from './notices/UpdateRequired';
import { Overlays } from './Overlays';
import { OverTheme } from './OverTheme';
import { PhotoCropperHost } from './PhotoCropperHost';
import { startServices } from './services';
import { placeOf, prepare, start } from './startUp';

// This has to run before RootLayout first renders; an effect would come only after that.
prepare();

export function RootLayout() {
  const { c, dark } = useTheme();
  const ready = useReady();
  const path = usePathname();
  const signedIn = useSession((s) => s.status === 'signedIn');

  useEffect(() => noteWhere(placeOf(path)), [path]);
  useEffect(followSystemLooks, []);
  useEffect(() => {
    // A rejected promise is swallowed here: the colour is only for looks, and nothing waits for
    // it.
    setBackgroundColorAsync(c.bg).catch(() => {});
  }, [c.bg]);
  useEffect(() => {
    // While the app isn't ready, this component renders null, so hiding the splash screen earlier
    // would uncover an empty window.
    if (ready) SplashScreen.hideAsync().catch(() => {});
  }, [ready]);

  // This stands below all the hooks, because React needs the same hooks in the same order in each
  // render.
  if (!ready) return null;
  return (
    <LayerRoot>
      <SystemBars ink={dark ? 'light' : 'dark'} />
      <ErrorBoundary bg={c.bg}>
        <Screens signedIn={signedIn} />
      </ErrorBoundary>
      {signedIn && <SignedIn />}
      <OverTheme>
        <ErrorBoundary instead={leaveOut}>
          <SheetHost />
        </ErrorBoundary>
        <ErrorBoundary instead={leaveOut}>
          <DialogHost />
        </ErrorBoundary>
      </OverTheme>
      <ErrorBoundary instead={leaveOut}>
        <PhotoCropperHost />
      </ErrorBoundary>
      <Paused />
      <UpdateRequired />
    </LayerRoot>
  );
}

/** Also where a link has opened nothing but its own screen: a friend may call. */
function SignedIn() {
  // The function is the effect itself, so if it returns a clean-up, React runs that on sign-out,
  // when SignedIn is unmounted.
  useEffect(startServices, []);
  return <Overlays />;
}

/** Nothing of the app is drawn before it's known whether somebody is signed in. */
function useReady() {
  const [started, setStarted] = useState(false);
  const fontsReady = useFontsReady();
  // Signed in or not, both count as known; only 'starting' holds the app back.
  const knowsSession = useSession((s) => s.status !== 'starting');
  useEffect(() => {
    start().then(() => setStarted(true));
  }, []);
  return started && fontsReady && knowsSession;
}

/** A signed-in user's screens show a running call by themselves. What a link opens lies above them all. */
const inPlace = ({ route, children }: { route: { name: string }; children: ReactElement }) =>
  onlyInFront({ children: route.name === '(main)' ? children : <WithCallStrip>{children}</WithCallStrip> });

/** What isn't named here, such as a friend's link, opens whether somebody is signed in or not. */
function Screens({ signedIn }: { signedIn: boolean }) {
  const { c } = useTheme();
  // The two guards are opposites, so just one group exists at a time. When signedIn flips, the
  // group on screen loses its guard and the router moves to what is left, without a call to
  // navigate.
  return (
    <Stack
      screenLayout={inPlace}
      screenOptions={{
        headerShown: false,
        animation: 'slide_from_right',
        contentStyle: { backgroundColor: c.bg },
      }}
    >
      <Stack.Protected guard={signedIn}>
        <Stack.Screen name="(main)" />
      </Stack.Protected>
      <Stack.Protected guard={!signedIn}>
        <Stack.Screen name="(auth)" />
      </Stack.Protected>
    </Stack>
  );
}
