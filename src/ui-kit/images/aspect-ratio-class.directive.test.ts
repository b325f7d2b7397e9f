/*
 * Checks the directive on one image that goes through several loads, so each expectation also
 * depends on the classes left by the load before it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AspectRatioClassDirective } from './aspect-ratio-class.directive';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AspectRatioClassDirective],
  template: `<img alt="" class="framed" [kivAspectRatioClass]="{ '=4:3': 'exact', '>=1:1': 'wide framed', '<1:2': 'narrow' }" />`,
})
class HostComponent {}

it('gives an image the classes of the first line that fits, after every load', async () => {
  const fixture = TestBed.createComponent(HostComponent);
  await fixture.whenStable();
  const image = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  const load = (naturalWidth: number, naturalHeight: number) => {
    // The test sets the natural size itself, and `configurable` lets the next call define it
    // again.
    Object.defineProperties(image, {
      naturalWidth: { value: naturalWidth, configurable: true },
      naturalHeight: { value: naturalHeight, configurable: true },
    });
    image.dispatchEvent(new Event('load'));
    return image.className;
  };

  expect(image.className).toBe('framed');
  expect(load(800, 600)).toBe('framed exact');
  // 801 / 600 is 1.335, just past 4:3, so the second rule applies. `framed` is the image's own
  // class, so it is not added twice and survives the next change.
  expect(load(801, 600)).toBe('framed wide');
  expect(load(300, 400)).toBe('framed wide'); // no rule matches: the classes stay
  expect(load(100, 400)).toBe('framed narrow');
});
