import { computed, Directive, input } from '@angular/core';

/** An organiser's picture behind a page, darkened so that the sheets on it stand out. Without one the page stays as it is. */
@Directive({ selector: '[kivBackgroundPicture]', host: { '[style.background]': 'background()' } })
export class BackgroundPictureDirective {
  readonly address = input<string | undefined>(undefined, { alias: 'kivBackgroundPicture' });

  protected readonly background = computed(() => {
    const address = this.address();
    return address && `linear-gradient(rgb(0 0 0 / 0.12), rgb(0 0 0 / 0.3)), url(${JSON.stringify(address)}) center / cover`;
  });
}
