/*
 * Wraps backOr with the '/login' route, so callers needn't repeat it.
 */
import { backOr } from '@/ui/backOr';

export const backToLogin = () => backOr('/login');
