/** A browser keeps the field in view by itself. */
export const useKeyboardHeight = () => 0;
