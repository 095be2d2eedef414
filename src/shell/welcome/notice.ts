/** What came of something that was done in a step. */
export type StepNotice = { tone: 'good' | 'danger'; text: string };
