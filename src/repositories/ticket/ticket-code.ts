/**
 * Whether a text can be the number of a ticket, as in "T1001": 4 to 40 letters, digits and hyphens, with a digit among them. Whether there
 * is such a ticket, only the backend knows.
 */
export function isTicketCode(text: string): boolean {
  return /^(?=.*\d)[a-z\d-]{4,40}$/i.test(text);
}
