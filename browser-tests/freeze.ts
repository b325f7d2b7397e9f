/// <reference lib="dom" />
import { expect, type Page } from '@playwright/test';

interface DevTools {
  send(method: string, params: object): Promise<unknown>;
}

/**
 * Hides a page and freezes it, as browsers do with tabs that nobody looks at, and phones with all. The returned function shows it again. Timers of
 * `page.clock` may not run on meanwhile: they would run in the frozen page as well.
 */
export async function freeze(page: Page): Promise<() => Promise<void>> {
  // Playwright keeps each page visible, which only its own connection to the browser can undo. A visible page is never frozen.
  const { _connection } = page as unknown as {
    _connection: { toImpl(page: Page): { delegate: { _mainFrameSession: { _client: DevTools } } } };
  };
  const devTools = _connection.toImpl(page).delegate._mainFrameSession._client;
  const keepVisible = (enabled: boolean) => devTools.send('Emulation.setFocusEmulationEnabled', { enabled });
  const change = (state: 'frozen' | 'active') => devTools.send('Page.setWebLifecycleState', { state });

  const frozen = await page.evaluateHandle(() => {
    const events: Event[] = [];
    document.addEventListener('freeze', (event) => events.push(event), { once: true });
    return events;
  });
  await keepVisible(false);
  await change('frozen');
  await expect.poll(() => frozen.evaluate((events) => events.length)).toBe(1);
  return async () => {
    await change('active');
    await keepVisible(true);
  };
}
