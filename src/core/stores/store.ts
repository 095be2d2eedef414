import './calls';
import './chats';
import './connection';
import './messages';
import './notices';
import './people';

/** What the server said, one store for all subjects: each file above holds its own part and the actions on it. */
export {
  drawTogether,
  onDraw,
  resetStore,
  ShownContext,
  store as useStore,
  storeOfScreen,
} from './slice';
