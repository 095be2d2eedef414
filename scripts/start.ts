import { buildPages } from './build';

// The service reads its settings (PORT, HOST) itself.
buildPages().then((isBuilt) => {
  if (isBuilt) import('../service/main');
  else process.exitCode = 1;
});
