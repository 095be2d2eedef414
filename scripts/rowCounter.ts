import type { Page } from '@playwright/test';

type Drawn = Record<'messages' | 'chats' | 'friends' | 'members', number>;

/**
 * Notes which rows of messages, chats, friends and members React draws, from outside: React tells its developer tools of every commit,
 * in a finished build too. So the app itself has nothing in it for this. Call it before the page loads.
 */
export async function countRows(page: Page) {
  await page.addInitScript(() => {
    type Fiber = {
      flags: number;
      memoizedProps: Record<string, unknown> | null;
      alternate: Fiber | null;
      child: Fiber | null;
      sibling: Fiber | null;
    };
    const PERFORMED_WORK = 1;
    const drawn = {
      messages: new Set<string>(),
      chats: new Set<string>(),
      friends: new Set<string>(),
      members: new Set<string>(),
    };

    function note(props: Record<string, unknown>) {
      const row = props.row as { message?: { id: string } } | undefined;
      if (row?.message) drawn.messages.add(row.message.id);
      if (props.chat && props.onLongPress) drawn.chats.add((props.chat as { id: string }).id);
      if (props.friend) drawn.friends.add((props.friend as { id: string }).id);
      if (props.member && props.onPick) drawn.members.add((props.member as { user: { id: string } }).user.id);
    }
    function visit(fiber: Fiber) {
      if (fiber.flags & PERFORMED_WORK && fiber.memoizedProps) note(fiber.memoizedProps);
      // Children that weren't looked at are still the same, and keep the marks of an older commit.
      if (fiber.child === fiber.alternate?.child) return;
      for (let child = fiber.child; child; child = child.sibling) visit(child);
    }

    Object.assign(window, {
      drawnRows: drawn,
      __REACT_DEVTOOLS_GLOBAL_HOOK__: {
        supportsFiber: true,
        renderers: new Map(),
        inject: () => 1,
        checkDCE: () => {},
        onCommitFiberUnmount: () => {},
        onCommitFiberRoot(_renderer: number, root: { current: Fiber }) {
          Object.assign(window, { lastCommit: performance.now() });
          visit(root.current);
        },
      },
    });
  });

  /** The rows that are drawn from here on, until nothing has happened for a moment. */
  return async function drawnBy(action: () => Promise<unknown>): Promise<Drawn> {
    await quiet(page);
    await page.evaluate(() => {
      const { drawnRows } = window as unknown as { drawnRows: Record<string, Set<string>> };
      for (const rows of Object.values(drawnRows)) rows.clear();
    });
    await action();
    await quiet(page);
    return page.evaluate(() => {
      const { messages, chats, friends, members } = (
        window as unknown as { drawnRows: Record<keyof Drawn, Set<string>> }
      ).drawnRows;
      return {
        messages: messages.size,
        chats: chats.size,
        friends: friends.size,
        members: members.size,
      };
    });
  };
}

/** Until React has drawn nothing for a moment: a second, or longer where frames take long. */
const quiet = (page: Page) =>
  page.evaluate(async () => {
    const lastCommit = () => (window as { lastCommit?: number }).lastCommit;
    let last = lastCommit();
    for (let still = 0; still < 60; still++) {
      await new Promise(requestAnimationFrame);
      if (lastCommit() !== last) still = 0;
      last = lastCommit();
    }
  });
