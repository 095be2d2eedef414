/**
 * Leaves the store's address unused and opens the other in a new tab.
 */
export async function openStorePage(_inStore: string, onWeb: string): Promise<void> {
  window.open(onWeb, '_blank', 'noopener');
}
