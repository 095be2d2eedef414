import type { Family } from '../frame';
import { status } from '../gate';
import { auth } from './auth';
import { conversations } from './conversations';
import { friends } from './friends';
import { messages } from './messages';

/** Every family of endpoints, each in a file of its own. The first matching route answers. */
export const families: Family[] = [status, auth, friends, conversations, messages];
