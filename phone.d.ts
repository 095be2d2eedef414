/** The phone's engine has these of ES2023, but not `toSorted`, which TypeScript's library would let pass with them. */

interface ReadonlyArray<T> {
  findLast<S extends T>(isIt: (value: T, index: number, array: readonly T[]) => value is S): S | undefined;
  findLast(isIt: (value: T, index: number, array: readonly T[]) => unknown): T | undefined;
  findLastIndex(isIt: (value: T, index: number, array: readonly T[]) => unknown): number;
}

interface Array<T> extends ReadonlyArray<T> {}
