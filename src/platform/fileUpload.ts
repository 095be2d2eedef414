export type FileUpload = {
  method: 'POST' | 'PUT' | 'PATCH';
  url: string;
  uri: string;
  type: string;
  headers: Record<string, string>;
  onProgress?: (sent: number, total: number) => void;
  signal?: AbortSignal;
};
