const KEPT_MS = 10_000;

let place: HTMLElement | undefined;

/** Has a screen reader say something once it's done with what it is saying. */
export function announce(text: string) {
  place ??= addPlace();
  const line = document.createElement('p');
  line.textContent = text;
  place.append(line);
  setTimeout(() => line.remove(), KEPT_MS);
}

/** Seen by nobody, and beside the app, so that no dialog covers it. The page gets no higher by it. */
function addPlace() {
  const region = document.createElement('div');
  region.setAttribute('aria-live', 'polite');
  region.style.cssText = 'position:fixed;top:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
  document.body.append(region);
  return region;
}
