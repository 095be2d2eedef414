/** As a bot registers it; members may type it in capitals. */
export const COMMAND_NAME_PATTERN = /^[a-z0-9][a-z0-9-]{0,31}$/;
export const COMMAND_DESCRIPTION_MAX = 100;
export const COMMANDS_PER_KEY_MAX = 25;
export const COMMAND_TEXT_MAX = 500;

export type ParsedCommand = { name: string; text: string };

/** The command in the message box, or null where it holds an ordinary message. */
export function parseSlashCommand(typed: string): ParsedCommand | null {
  const message = typed.trim();
  const command = /^\/[a-z0-9][a-z0-9-]{0,31}(?=\s|$)/i.exec(message)?.[0];
  if (!command) return null;
  return { name: command.slice(1).toLowerCase(), text: message.slice(command.length).trim() };
}
