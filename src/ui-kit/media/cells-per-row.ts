import { computed, ElementRef, inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { map } from 'rxjs';
import { contentSize } from '../layout/content-size';

/** From the width of the element, in pixels. */
export const cellsPerRow = {
  gallery: (width: number, isPhone: boolean) => (isPhone ? 2 : Math.floor(width / 200) + 1),
  portfolio: (width: number, isPhone: boolean) => (isPhone || width <= 600 ? 1 : 2),
};

/** The columns of the component's own grid, as CSS. Undefined until its width is known. */
export function gridColumns(kind: keyof typeof cellsPerRow): Signal<string | undefined> {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const device = inject(DeviceDetectService);
  const width = toSignal(contentSize(element).pipe(map(() => element.clientWidth)));
  return computed(() => {
    const known = width();
    return known === undefined ? undefined : `repeat(${cellsPerRow[kind](known, device.isPhone)}, minmax(0, 1fr))`;
  });
}
