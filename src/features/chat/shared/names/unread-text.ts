/** A number of unread messages, for a badge. Empty if there are none. */
export function unreadText(count: number): string {
  return count > 999 ? '1k+' : `${count || ''}`;
}
