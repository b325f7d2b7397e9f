/** Whether a page of the app has opened this tab, as for a link with the middle mouse button: the same person uses both. */
export function isOpenedByApp(): boolean {
  const pageOf = (address: string) => address.split(/[?#]/)[0];
  return history.length === 1 && pageOf(document.referrer) === pageOf(document.baseURI);
}
