/// <reference lib="dom" />
import type { Page } from '@playwright/test';
import type Axe from 'axe-core';
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';

declare const axe: typeof Axe;
const axeFile = createRequire(import.meta.url).resolve('axe-core/axe.min.js');

/**
 * Runs axe on the page, or on the part that a selector names, once its animations have ended. Use it only for states that no row of
 * screens.ts covers, such as an open dialog.
 */
export async function violations(page: Page, part = 'html', options: Axe.RunOptions = {}): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(await readFile(axeFile, 'utf8'));
  return page.evaluate(
    async ([part, options]) => {
      await new Promise(requestAnimationFrame); // by then, the app knows of other colours of the device
      const ending = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations !== Infinity);
      await Promise.allSettled(ending.map(({ finished }) => finished));
      // Frames are skipped: they show third-party pages.
      const { violations } = await axe.run(part, { resultTypes: ['violations'], iframes: false, preload: false, ...options });
      return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
    },
    [part, options] as const,
  );
}
