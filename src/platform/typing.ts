/** On a phone, a keyboard is there only for the field that has it. */
export const isTyping = () => false;
export const useTypingElsewhere = (_id: string): void => {};
export const expectOtherField = (): void => {};
