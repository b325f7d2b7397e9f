/*
 * Checks how a picture recovers from an address that no longer loads: the failure shows a text and
 * a button, and the button asks for the address again instead of reporting a click to the parent.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { ChatId } from '@core/ids/chat-id';
import type { ImageBlurb } from '@repositories/chat/blurb-model';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { of } from 'rxjs';
import { ImageStreakComponent } from './image-streak.component';

it('loads a picture again from an address that still works', async () => {
  // The second answer starts with undefined, so the component has to wait through it for new.png.
  // There is no third answer: another call would get undefined instead of an observable.
  const blurb = vi
    .fn()
    .mockReturnValueOnce(of({ url: 'old.png' }))
    .mockReturnValueOnce(of(undefined, { url: 'new.png' }));
  TestBed.configureTestingModule({ imports: [MatIconTestingModule], providers: [{ provide: SignedUrlService, useValue: { blurb } }] });
  const fixture = TestBed.createComponent(ImageStreakComponent);
  const element: HTMLElement = fixture.nativeElement;
  const clicked = vi.fn();
  fixture.componentInstance.action.subscribe(clicked);
  fixture.componentRef.setInput('blurb', { chatId: ChatId.fromPairId('anna', 'ben'), blurbId: 'b' } as ImageBlurb);
  fixture.componentRef.setInput('displayStyle', 'WIDE');
  await fixture.whenStable();

  element.querySelector('img')!.dispatchEvent(new Event('error'));
  await fixture.whenStable();
  expect(element.textContent).toContain('Failed to load image');

  element.querySelector('button')!.click();
  await fixture.whenStable();
  expect(element.querySelector('img')?.getAttribute('src')).toBe('new.png');
  expect(clicked).not.toHaveBeenCalled();
});
