/** What scrolls takes a finger's drags to every side, whatever was said around it. */
export const sidewaysDrags: object = { touchAction: 'pan-y' };
