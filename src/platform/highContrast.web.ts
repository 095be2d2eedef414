/** Tells whether the browser asks for more contrast, now and at every change. Gives its remover. */
export function watchHighContrast(tell: (on: boolean) => void): () => void {
  const query = window.matchMedia('(prefers-contrast: more)');
  const changed = () => tell(query.matches);
  changed();
  query.addEventListener('change', changed);
  return () => query.removeEventListener('change', changed);
}
