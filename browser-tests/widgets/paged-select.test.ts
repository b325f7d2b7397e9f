import { expect, test } from '../fixtures';

test('chooses people with the keyboard, also from the next page', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Some of many');
  const field = page.getByRole('combobox', { name: 'Speakers' });
  const list = page.getByRole('listbox', { name: 'Speakers' });
  const press = async (key: string, times: number) => {
    for (let i = 0; i < times; i++) await page.keyboard.press(key);
  };

  await field.focus();
  await expect(list.getByRole('option', { name: 'Leila Okonjo' })).toBeAttached();
  await press('ArrowDown', (await list.getByRole('option').count()) - 1);
  await expect(list.locator('.mat-mdc-option-active')).toHaveText('Leila Okonjo');
  await press('ArrowDown', 1);
  await expect(list.locator('.mat-mdc-option-active')).toHaveText('Noor Okonjo');
  await press('Enter', 1);
  const chosen = page.getByRole('row', { name: 'Noor Okonjo' });
  await expect(chosen).toBeVisible();

  await field.pressSequentially('noor');
  await expect(list.getByRole('option').first()).toHaveText('Noor Solheim');
  await expect(list.getByRole('option', { name: 'Noor Okonjo' })).toBeHidden();
  await field.clear();
  await press('Backspace', 2);
  await expect(chosen).toBeHidden();

  await field.pressSequentially('noor sol');
  await expect(list.locator('.mat-mdc-option-active')).toHaveText('Noor Solheim');
  await press('Enter', 1);
  for (const name of ['Ingrid Solheim', 'Tessa Brandt', 'Noor Solheim']) {
    await page.getByRole('button', { name: `Remove ${name}` }).click();
    await expect(page.getByRole('row', { name })).toBeHidden();
  }
  await expect(field).toBeFocused();
  await expect(list).toBeHidden();
});
