/** A burst of events is one run, timed from the first. */
export function soon(run: () => void): (ms: number) => void {
  let timer: ReturnType<typeof setTimeout> | null = null;
  return (ms) => {
    if (timer) return;
    timer = setTimeout(() => {
      timer = null;
      run();
    }, ms);
  };
}
