import { type FileUpload, UnreadableFile } from '@/platform/fileUpload';

/** Node has none of the phone's files to send: an address that begins "data:" stands for one that can be read. */
export async function uploadFile({ method, url, uri, headers, signal }: FileUpload) {
  if (!uri.startsWith('data:')) throw new UnreadableFile();
  const body = await (await fetch(uri)).arrayBuffer();
  const reply = await fetch(url, { method, headers, body, signal });
  return { status: reply.status, body: await reply.text() };
}
