import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PageHistory } from '@core/leaving/page-history';
import { PHONE_SHELL } from '@core/phone-shell/phone-shell';
import { ReloadService } from '@core/session/reload.service';
import { SECOND } from '@core/time/time-units';
import { InitialRouteService } from '@navigation/startup/initial-route.service';
import { map, timer } from 'rxjs';
import { injectIsStart, injectSlow, PassageComponent } from './passage.component';

/** The screen in which the app opens. It stays until the server answers, and says so. */
@Component({
  selector: 'kiv-home-lib-root-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PassageComponent],
  template: `
    <kiv-home-lib-passage [way]="way">
      <div role="status">
        @if (isSlow()) {
          <h1 i18n="@@feature_home_lib.root.no_answer">Still waiting for the server</h1>
          <p i18n="@@feature_home_lib.root.still_trying">We will keep trying and continue as soon as it responds.</p>
        } @else if (hasWaited()) {
          <p class="waiting" i18n="@@org_admin.grid.loading">Still loading…</p>
        }
      </div>
    </kiv-home-lib-passage>
  `,
  styles: `
    h1 {
      margin: 180px 0 var(--mv-2); /* below the spinner, which is fixed in the middle */
      font: var(--mv-title-l);
      color: var(--mv-ink);
    }

    .waiting {
      margin: 180px 0 0;
    }
  `,
})
export class RootViewComponent {
  protected readonly way = inject(InitialRouteService).go();
  protected readonly hasWaited = injectSlow();
  protected readonly isSlow = toSignal(timer(5 * SECOND).pipe(map(() => true)));

  constructor() {
    // Later, a reload might end a call. In a phone app nobody enters addresses: the link that has started it takes the place of the way.
    if (!injectIsStart() || inject(PHONE_SHELL)) return;
    // The way cannot be stopped: it would lead away again from an address that the user opens meanwhile.
    const reload = inject(ReloadService);
    inject(DestroyRef).onDestroy(inject(PageHistory).onArrival(() => reload.reload()));
  }
}
