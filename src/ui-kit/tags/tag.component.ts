import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A word about a thing. It only informs; what is chosen from is a chip. */
@Component({
  selector: 'mv-tag',
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      box-sizing: border-box;
      max-width: 100%;
      padding: 0 var(--mv-2);
      border-radius: var(--mv-r-s);
      background: var(--mv-well);
      color: var(--mv-text);
      font: var(--mv-caption);
      line-height: 24px;
      white-space: nowrap;
      overflow: hidden;
      text-overflow: ellipsis;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TagComponent {}
