/** For buttons beside a text field: pressing one leaves the keyboard, and the selection, with the field. */
export const keepFocus: object = { onMouseDown: (event: Event) => event.preventDefault() };
