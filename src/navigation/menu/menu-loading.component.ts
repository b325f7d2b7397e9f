import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LostConnectionService } from '@core/requests/lost-connection.service';

/** Stands in for a menu of the header until its code is there, which can take until there is a connection. */
@Component({
  selector: 'kiv-menu-loading',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isLost()) {
      <p role="status" i18n="@@notification.toast">No network connection</p>
    } @else {
      <div class="mv-bone"></div>
    }
  `,
  styles: `
    :host {
      display: block;
      flex: none;
    }

    .mv-bone {
      height: 240px;
    }

    p {
      padding: var(--mv-3);
    }
  `,
})
export class MenuLoadingComponent {
  protected readonly isLost = toSignal(inject(LostConnectionService).isLost);
}
