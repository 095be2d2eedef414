/**
 * A file to fetch, and the local copy it becomes.
 */
export type Download = { id: string; name: string; url: string; headers: Record<string, string> };

export type Downloaded = { uri: string; name: string };
