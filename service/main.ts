/*
 * Starts the service from the command line. The environment and the arguments become the options
 * of startService, and the address it returns is printed together with accounts to log in as.
 * Whatever throws on the way, from a bad PORT to one that is taken, reaches the catch at the
 * bottom, which prints one sentence and exits with 1.
 */
import { networkInterfaces } from 'node:os';
import { startService } from './service';

const { PORT, HOST, PAGES } = process.env;
/**
 * An unset or empty PORT gives 4810. The text "0" isn't empty, so it stays 0, and "abc" becomes
 * NaN, which main turns down.
 */
const port = Number(PORT || 4810);

async function main() {
  if (!Number.isInteger(port) || port < 0 || port > 65535) {
    throw new Error(`PORT is "${PORT}", but a port is a number from 0 to 65535.`);
  }
  const { address } = await startService({
    port,
    host: HOST || undefined,
    pages: PAGES ?? 'dist',
    controls: process.argv.includes('--controls'),
    quiet: false,
    pickUpMs: 2500,
  });
  console.log(`
  Quivel runs at ${address}${elsewhere(address)}

  Log in as   maya     a full account: friends, groups, unread messages
              theo     her friend: open a second window and write to each other
              ines     asks for a code, which is printed here
  Password    starlight1

  Around it   ${address}/outside/mail       what it sends by mail and text message
              ${address}/outside/computer   a computer that a phone signs in
              ${address}/outside/game       a game that shows a link code
              ${address}/outside/streams    where linked channels go live
`);
}

/** Where other devices find a service that listens on every address of this machine. */
function elsewhere(address: string) {
  if (HOST !== '0.0.0.0') return '';
  const outside = Object.values(networkInterfaces())
    .flatMap((list) => list ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal);
  return outside.map((one) => `\n  and at         http://${one.address}:${new URL(address).port}`).join('');
}

/**
 * An error without one of these codes keeps its own message. The one that main throws for a bad
 * PORT relies on that.
 */
function reasonOf({ code, message }: NodeJS.ErrnoException) {
  switch (code) {
    case 'EADDRINUSE':
      return `Port ${port} is in use. Choose another: PORT=${port + 1}`;
    case 'EACCES':
      return `Port ${port} needs more rights than you have. Choose one above 1023: PORT=4810`;
    case 'EADDRNOTAVAIL':
    case 'ENOTFOUND':
    case 'EAI_AGAIN':
      return `HOST is "${HOST}", but that isn't an address of this machine.`;
    default:
      return message;
  }
}

main().catch((error: NodeJS.ErrnoException) => {
  console.error(reasonOf(error));
  process.exit(1);
});
