import { TestBed } from '@angular/core/testing';
import { LateLinkService } from './late-link.service';

it('asks for another press where the browser opens no tab after the first', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await TestBed.inject(LateLinkService).open('https://shop.test/');
  const button = [...document.querySelectorAll<HTMLElement>('mat-dialog-container button')].find(
    (it) => it.textContent?.trim() === 'Open page',
  )!;
  open.mockClear();
  button.click();
  expect(open).toHaveBeenCalledExactlyOnceWith('https://shop.test/', '_blank', 'noopener');
});
