/** Steers a local service that was started with its controls, such as `control(address, 'set', { paused: {} })`. */
export async function control<T = null>(address: string, name: string, body?: unknown): Promise<T> {
  const answer = await fetch(`${address}/_controls/${name}`, {
    method: body === undefined ? 'GET' : 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`${name}: ${answer.status} ${await answer.text()}`);
  return answer.status === 204 ? (null as T) : answer.json();
}
