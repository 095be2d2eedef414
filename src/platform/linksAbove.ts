import { StackRouter } from 'expo-router/build/layouts/StackClient';

type Router = ReturnType<typeof StackRouter>;
type Action = Parameters<Router['getStateForAction']>[1];

/**
 * What a link opens, as a tapped notification, comes above whatever is open. The router would go back to the last screen
 * of that kind, and throw away all that lies above it, with what somebody was writing there. Only of those that there is
 * one of, as the call's, no second one opens.
 */
export function linksAbove(options: Parameters<typeof StackRouter>[0]): Router {
  const router = StackRouter(options);
  const above = (action: Action): Action => {
    if (action.type !== 'NAVIGATE' || !('payload' in action)) return action;
    const { name } = action.payload as { name: string };
    return name.includes('[')
      ? ({ ...action, payload: { ...action.payload, pop: false } } as Action)
      : action;
  };
  return {
    ...router,
    getStateForAction: (state, action, more) => router.getStateForAction(state, above(action), more),
  };
}
