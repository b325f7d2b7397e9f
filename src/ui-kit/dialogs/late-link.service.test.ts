import { TestBed } from '@angular/core/testing';
import { noteOpenedTabs } from '@core/links/opened-tabs.testing';
import { LateLinkService } from './late-link.service';

it('asks for another press where the browser opens no tab after the first', async () => {
  vi.spyOn(window, 'open').mockReturnValue(null);
  const opened = noteOpenedTabs();
  await TestBed.inject(LateLinkService).open('https://shop.test/');
  const button = await vi.waitFor(() => {
    const found = [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Open page');
    return found ?? expect.fail('no button');
  });
  button.click();
  expect(opened).toEqual(['https://shop.test/']);
});
