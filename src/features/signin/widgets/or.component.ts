import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The divider between the main action and its alternatives. */
@Component({
  selector: 'kiv-or',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<ng-container i18n="@@or">or</ng-container>',
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 16px;
      color: var(--mv-muted);

      &::before,
      &::after {
        flex: 1;
        border-top: 1px solid var(--mv-line);
        content: '';
      }
    }
  `,
})
export class OrComponent {}
