import { ChangeDetectionStrategy, Component, input, numberAttribute } from '@angular/core';

/** The picture of a person: round when small, an arch from 48 px. Without a picture, an empty placeholder of that shape. */
@Component({
  selector: 'mv-portrait',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (photo(); as photo) {
      <img loading="lazy" [src]="photo" [alt]="name()" />
    }
  `,
  host: { '[style.--width.px]': 'size()', '[class.arch]': 'size() >= 48', '[class.more]': 'hasMore()' },
  styles: `
    :host {
      display: block;
      flex: none;
      width: var(--width);
      aspect-ratio: 1;
      overflow: hidden;
      border-radius: 50%;
      background: var(--mv-bone);
    }

    :host(.arch) {
      --foot: clamp(8px, var(--width) / 7, 12px);
      aspect-ratio: 5 / 6;
      border-radius: calc(var(--width) / 2) calc(var(--width) / 2) var(--foot) var(--foot);
    }

    :host(.more) {
      box-shadow: 7px 0 0 -3px color-mix(in srgb, var(--mv-ink) 22%, var(--mv-sheet));
    }

    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class PortraitComponent {
  readonly photo = input<string>();
  /** Set this only where the name is not shown beside the picture. */
  readonly name = input('');
  /** The width, in pixels. */
  readonly size = input(48, { transform: numberAttribute });
  /** Indicates that there are more people than this one. */
  readonly hasMore = input(false);
}
