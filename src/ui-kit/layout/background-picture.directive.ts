import { computed, Directive, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ImageUrlService } from '@core/config/image-url.service';
import { OnlineFacade } from '@core/requests/online.facade';

/** In pixels. */
const WIDTH = 1920;

/** An organiser's picture behind a page, darkened so that the sheets on it stand out. Without one the page has a colour, or stays as it is. */
@Directive({ selector: '[kivBackgroundPicture]', host: { '[style.background]': 'background()' } })
export class BackgroundPictureDirective {
  private readonly images = inject(ImageUrlService);
  private readonly connectedAt = toSignal(inject(OnlineFacade).connectedAt, { requireSync: true });
  readonly address = input<string | undefined>(undefined, { alias: 'kivBackgroundPicture' });
  readonly backgroundColor = input<string>();

  protected readonly background = computed(() => {
    const address = this.address();
    if (!address) return this.backgroundColor();
    // With another fragment, browsers ask again for a picture that is missing, but not for one that they have.
    const url = JSON.stringify(`${this.images.resized(address, WIDTH)}#${this.connectedAt().getTime()}`);
    return `linear-gradient(rgb(0 0 0 / 0.12), rgb(0 0 0 / 0.3)), url(${url}) center / cover`;
  });
}
