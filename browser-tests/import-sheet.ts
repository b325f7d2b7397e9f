import type { Page } from '@playwright/test';
import { expect } from './fixtures';

/** Imports a spreadsheet into the console's table that is open. A text is the content of a CSV file. */
export async function importSheet(page: Page, button: string, content: string | Buffer, mimeType = 'text/csv'): Promise<void> {
  await page.getByRole('button', { name: button }).click();
  const dialog = page.getByRole('dialog', { name: 'Import a sheet' });
  const chooser = page.waitForEvent('filechooser');
  await dialog.getByRole('button', { name: 'Choose file' }).click();
  const name = mimeType === 'text/csv' ? 'sheet.csv' : 'sheet.xlsx';
  await (await chooser).setFiles({ name, mimeType, buffer: Buffer.from(content) });
  await expect(dialog).toBeHidden();
}
