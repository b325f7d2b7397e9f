import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { injectScreen, UrlScreen } from '@navigation/screens/inject-screen';
import type { AccessWay } from '@navigation/signin/access-dialog';
import { AccessComponent } from './access.component';

const screen = new UrlScreen(({ params, queryParams }): AccessWay => ({
  orgId: params['orgId'],
  configId: params['configId'],
  conferenceCode: queryParams['conferenceCode'],
}));

/** The three ways into an event as a screen. `SigninStore` reads the link that is opened after the login. */
@Component({
  selector: 'kiv-access-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccessComponent, StartFrameComponent],
  template: `
    <kiv-start-frame form>
      @for (way of [way()]; track way) {
        <kiv-access [way]="way" />
      }
    </kiv-start-frame>
  `,
})
export class AccessViewComponent {
  protected readonly way = toSignal(injectScreen(screen).changes, { requireSync: true });
}
