/** A browser has no keystore: what is kept between visits lies in the page's own storage. */
export const readSecret = async (key: string): Promise<string | null> => localStorage.getItem(key);

export async function writeSecret(key: string, value: string | null): Promise<void> {
  if (value === null) localStorage.removeItem(key);
  else localStorage.setItem(key, value);
}
