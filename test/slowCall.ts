import { act } from '@testing-library/react-native';
import type { ApiResult } from '@/core/http';
import { wait } from '@/core/wait';

/** Changes something, and waits until hooks have told of it, which they do a moment later. */
export const settle = (change: () => unknown) =>
  act(async () => {
    await change();
    await wait(30);
  });

/** A call that the test answers, one asking after the other. */
export function slowCall<T>() {
  const answers: ((result: ApiResult<T>) => void)[] = [];
  const ask = jest.fn((..._: unknown[]) => new Promise<ApiResult<T>>((resolve) => answers.push(resolve)));
  return {
    ask,
    answer: (data: T) => settle(() => answers.shift()?.({ ok: true, data })),
    refuse: (message: string) =>
      settle(() => answers.shift()?.({ ok: false, error: 'server_error', message })),
  };
}
