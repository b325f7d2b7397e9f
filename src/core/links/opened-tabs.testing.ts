/** Notes the addresses that are opened in new tabs by `ExternalLinkService`, from which the app cannot be reached. */
export function noteOpenedTabs(): readonly string[] {
  const opened: string[] = [];
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    if (this.target === '_blank' && this.rel === 'noopener') opened.push(this.href);
  });
  return opened;
}
