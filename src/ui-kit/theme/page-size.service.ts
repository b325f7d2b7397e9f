import { inject, Injectable } from '@angular/core';
import { StorageService } from '@core/storage/storage.service';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { BehaviorSubject, type Observable } from 'rxjs';

export const PageSize = stringEnum('PageSize', ['XSMALL', 'SMALL', 'STANDARD', 'LARGE'], 'STANDARD');
export type PageSize = EnumValue<typeof PageSize>;

const storageKey = 'Mivora-page-size';

/** How much wider than the screen the page is laid out. */
const widths: Readonly<Record<PageSize, number>> = {
  [PageSize.XSMALL]: 1.1,
  [PageSize.SMALL]: 1.05,
  [PageSize.STANDARD]: 1,
  [PageSize.LARGE]: 0.9,
};

/** How large a phone shows the whole page, kept on the device. Desktops ignore it: their browsers zoom by themselves. */
@Injectable({ providedIn: 'root' })
export class PageSizeService {
  private readonly storage = inject(StorageService);
  private readonly chosen = new BehaviorSubject(PageSize.fromJson(this.storage.get(storageKey)));

  readonly size: Observable<PageSize> = this.chosen;

  constructor() {
    const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]');
    // Without a width, the page keeps its scale when the phone is turned, and can be narrower than the screen.
    this.chosen.subscribe((size) => {
      const scale = `${size === PageSize.STANDARD ? 'width=device-width, ' : ''}initial-scale=${1 / widths[size]}`;
      if (viewport) viewport.content = viewport.content.replace(/^.*initial-scale=[\d.]+/, scale);
    });
  }

  save(size: PageSize): void {
    this.storage.set(storageKey, PageSize.toJson(size));
    this.chosen.next(size);
  }
}
