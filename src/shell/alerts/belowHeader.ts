/** What comes in at the top leaves the screen's header free: its way back, and a chat's buttons to call. */
export const belowHeader = { marginTop: 64 } as const;
