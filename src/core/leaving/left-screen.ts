/** The heading of the screen that shows. */
let shown = '';

export function followScreen(heading: string): void {
  shown = heading;
}

/**
 * Remembers the screen on which the user does something, as it can fail when they have gone on. The returned function then names that screen
 * in the error text. `isLeaving`: they are leaving it now.
 */
export function namesScreen(isLeaving = false): (error: string) => string {
  const [heading, { hash }] = [shown, location];
  return (error) => {
    const hasLeft = (isLeaving || location.hash !== hash) && heading !== shown;
    if (!hasLeft || !heading) return error;
    return $localize`:@@errors.earlier_screen:This is about what you did while the page “${heading}:screen:” was open. ${error}:error:`;
  };
}
