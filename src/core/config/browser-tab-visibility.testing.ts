/** Brings the tab to the front, or sends it to the back. `vi.restoreAllMocks()` undoes it. */
export function setTabVisible(isVisible: boolean): void {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(isVisible ? 'visible' : 'hidden');
  document.dispatchEvent(new Event('visibilitychange'));
}
