import { typedFields } from '@core/leaving/typed-text';

/** Opens the screen of a tab. If that is open already, it scrolls to its top, where its search is. */
export async function openTab(open: () => Promise<unknown>): Promise<void> {
  const { href } = location;
  await open();
  // Whoever has typed something may have chosen to stay with it.
  if (location.href !== href || typedFields().length) return;
  for (const element of document.querySelectorAll('main *')) if (element.scrollTop > 0) element.scrollTop = 0;
}
