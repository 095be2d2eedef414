/** For buttons beside a text field. On a phone, pressing one leaves the keyboard with the field anyway. */
export const keepFocus: object = {};
