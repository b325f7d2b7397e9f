import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The logo of an event, agency or exhibitor on its tile. Without one, the first letter of the name. */
@Component({
  selector: 'kiv-network-logo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (image(); as image) {
      <img alt="" [src]="image" />
    } @else {
      {{ name().charAt(0) }}
    }
  `,
  styles: `
    :host {
      display: grid;
      grid: 100% / 100%;
      flex: none;
      place-items: center;
      box-sizing: border-box;
      width: 32px;
      height: 32px;
      padding: 3px;
      overflow: hidden;
      border-radius: 9px;
      background: var(--mv-paper);
      color: var(--mv-field-3); // the tile's background is light in both colour schemes
      font: var(--mv-title-s);
    }

    img {
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class NetworkLogoComponent {
  readonly name = input.required<string>();
  readonly image = input<string>();
}
