import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Hexagons in the event's colours, behind the content. It fills whatever size it is given. */
@Component({
  selector: 'kiv-lecture-detail-lib-hex-background',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
  styles: `
    :host {
      display: grid;
      place-content: center;
      justify-items: center;
      box-sizing: border-box;
      height: 100%;
      padding: var(--mv-4);
      background:
        url("data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='69.3' height='120'%3E%3Cpath d='M34.65 0 69.3 20v40L34.65 80 0 60V20ZM34.65 80v40' fill='none' stroke='white' stroke-opacity='.09' stroke-width='1.5'/%3E%3C/svg%3E")
          center,
        linear-gradient(135deg, var(--mv-field), var(--mv-field-2));
      color: var(--mv-on-field);
      text-align: center;
    }
  `,
})
export class HexBackgroundComponent {}
