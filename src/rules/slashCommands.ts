export type ParsedCommand = { name: string; text: string };

/** The command in the message box, or null where it holds an ordinary message. */
export function parseSlashCommand(typed: string): ParsedCommand | null {
  const message = typed.trim();
  const command = /^\/[a-z0-9][a-z0-9-]{0,31}(?=\s|$)/i.exec(message)?.[0];
  if (!command) return null;
  return { name: command.slice(1).toLowerCase(), text: message.slice(command.length).trim() };
}
