import { TestBed } from '@angular/core/testing';
import { LateLinkService } from './late-link.service';

it('asks for another press where the browser opens no tab after the first', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await TestBed.inject(LateLinkService).open('https://shop.test/');
  const button = await vi.waitFor(() => {
    const found = [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Open page');
    return found ?? expect.fail('no button');
  });
  open.mockClear();
  button.click();
  expect(open).toHaveBeenCalledExactlyOnceWith('https://shop.test/', '_blank', 'noopener');
});
