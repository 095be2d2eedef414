import { startService } from './service';

const port = Number(process.env.PORT ?? 4810);

async function main() {
  if (!Number.isInteger(port) || port < 0 || port > 65535) {
    throw new Error(`PORT is "${process.env.PORT}", but a port is a number from 0 to 65535.`);
  }
  const { address } = await startService({
    port,
    host: process.env.HOST,
    pages: process.env.PAGES,
    controls: process.env.CONTROLS === '1' || process.argv.includes('--controls'),
    quiet: false,
  });
  console.log(`
  Quivel runs at ${address}

  Log in as   maya     a full account: friends, groups, unread messages
              theo     her friend: open a second window and write to each other
              ines     asks for a code, which is printed here
  Password    starlight1
`);
}

main().catch((error: NodeJS.ErrnoException) => {
  const used = error.code === 'EADDRINUSE';
  console.error(used ? `Port ${port} is in use. Choose another: PORT=${port + 1}` : error.message);
  process.exit(1);
});
