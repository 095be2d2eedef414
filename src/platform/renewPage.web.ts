/** Loads the page anew if it's older than what the server has by now, where the parts of the old one are gone. */
export async function renewOldPage(): Promise<void> {
  const page = await fetch(location.href, { cache: 'no-store' })
    .then((answer) => (answer.ok ? answer.text() : undefined))
    .catch(() => undefined);
  const scripts = [...document.querySelectorAll('body > script[src]')];
  const isOld = scripts.some((script) => !page?.includes(script.getAttribute('src') ?? ''));
  if (page && isOld) location.reload();
}
