/**
 * Those who want to hear of something. One that fails keeps it from nobody else; with a name for them, a warning
 * tells of it.
 */
export function listeners<Heard extends unknown[]>(name?: string) {
  const all = new Set<(...heard: Heard) => void>();
  return {
    /** Returns the function that stops it. */
    add(listener: (...heard: Heard) => void): () => void {
      all.add(listener);
      return () => {
        all.delete(listener);
      };
    },
    tell(...heard: Heard): void {
      for (const listener of all) {
        try {
          listener(...heard);
        } catch (error) {
          if (name) console.warn(`${name} failed`, error);
        }
      }
    },
  };
}
