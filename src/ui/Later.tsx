import { type ReactNode, useEffect, useState } from 'react';
import { mayRestart } from '@/core/keepRunning';
import { onLive } from '@/core/live/bus';
import { useSession } from '@/core/session';
import { renewOldPage } from '@/platform/renewPage';
import { Loading } from './Loading';
import { NotLoaded } from './NotLoaded';
import { Screen } from './Screen';

type Load<Loaded> = () => Promise<Loaded>;

const kept = new WeakMap<Load<unknown>, unknown>();

/** Fetches code that is wanted soon. What doesn't come is asked for again when it's opened. */
export function loadAhead(load: Load<unknown>): void {
  load().then(
    (loaded) => kept.set(load, loaded),
    () => {},
  );
}

/**
 * After an update a browser's page can't load its parts any more, however often it tries: a new page takes its place.
 * That one finds what was being written, unless nothing of this sign-in is kept.
 */
function renewPage(): void {
  const { token, isKept } = useSession.getState();
  if (!token || isKept || mayRestart()) renewOldPage();
}

/** What `load` brings, once it's `wanted`. It's kept, so that it is there at once the next time. */
export function useLater<Loaded extends object>(load: Load<Loaded>, wanted = true) {
  const [got, setGot] = useState<{ load: Load<Loaded>; loaded: Loaded }>();
  // In place of one sheet another may stand, with a `load` of its own.
  const loaded = got?.load === load ? got.loaded : (kept.get(load) as Loaded | undefined);
  const [failed, setFailed] = useState(false);

  useEffect(() => {
    if (loaded || failed || !wanted) return;
    let isCurrent = true;
    load().then(
      (loaded) => {
        kept.set(load, loaded);
        if (isCurrent) setGot({ load, loaded });
      },
      (error) => {
        console.warn('[later] loading failed', error);
        if (isCurrent) setFailed(true);
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [load, loaded, failed, wanted]);

  useEffect(() => {
    if (!failed) return;
    return onLive((kind) => {
      if (kind === 'connected') setFailed(false);
    });
  }, [failed]);

  function tryAgain() {
    setFailed(false);
    renewPage();
  }

  return { loaded, failed, tryAgain };
}

type Props<Loaded> = {
  /** One of `loaders.ts`. */
  load: Load<Loaded>;
  children: (loaded: Loaded) => ReactNode;
  /** Of the screen that stands there meanwhile. Without it, only its content does. */
  title?: string;
  /** Another place than a screen for what is shown meanwhile. */
  frame?: (meanwhile: ReactNode) => ReactNode;
};

/**
 * A screen of a feature that is loaded when it's first opened.
 *
 *     <Later load={loadSettings} title="Account">{({ Account }) => <Account />}</Later>
 */
export function Later<Loaded extends object>({ load, children, title, frame }: Props<Loaded>) {
  const { loaded, failed, tryAgain } = useLater(load);
  if (loaded) return children(loaded);
  const meanwhile = failed ? <NotLoaded onTryAgain={tryAgain} /> : <Loading />;
  if (frame) return frame(meanwhile);
  if (title === undefined) return meanwhile;
  return (
    <Screen title={title} scroll={false}>
      {meanwhile}
    </Screen>
  );
}
