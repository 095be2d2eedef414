import { buildPages, DIST } from './build';

// The service reads its settings (PORT, HOST) itself.
if (buildPages()) {
  process.env.PAGES ??= DIST;
  import('../service/main');
} else process.exitCode = 1;
