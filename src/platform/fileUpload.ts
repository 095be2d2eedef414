export type FileUpload = {
  method: 'POST' | 'PUT' | 'PATCH';
  url: string;
  uri: string;
  type: string;
  headers: Record<string, string>;
  onProgress?: (sent: number, total: number) => void;
  signal?: AbortSignal;
};

/** What an upload fails with when its file was moved, changed or deleted since it was picked. */
export class UnreadableFile extends Error {}

/** The phone has no room for the copy that is sent. */
export class FullStorage extends Error {}
