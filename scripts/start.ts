import { buildPages } from './build';

// The service reads its settings (PORT, HOST) itself.
if (buildPages()) import('../service/main');
else process.exitCode = 1;
