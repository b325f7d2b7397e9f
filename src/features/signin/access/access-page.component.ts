/*
 * Shows the access form as a screen, with the screen's parameters as the way in. An organisation
 * without a `configId` also gets the event scene beside the form, while a join code or a
 * `configId` leads to the form alone.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { injectScreen } from '@navigation/screens/inject-screen';
import type { AccessWay } from '@navigation/signin/access-dialog';
import { AccessComponent } from './access.component';
import { EventSceneComponent } from './event-scene.component';

/** The three ways into an event as a screen. `SigninStore` reads the link that is opened after the login. */
@Component({
  selector: 'kiv-access-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccessComponent, EventSceneComponent, StartFrameComponent],
  template: `
    @if (way.orgId && !way.configId) {
      <kiv-start-frame form>
        <kiv-event-scene mvStartScene [orgId]="way.orgId" />
        <kiv-access [way]="way" />
      </kiv-start-frame>
    } @else {
      <kiv-start-frame form>
        <kiv-access [way]="way" />
      </kiv-start-frame>
    }
  `,
})
export class AccessViewComponent {
  /**
   * Read once at creation, which fits the form, whose `way` must not change.
   */
  protected readonly way: AccessWay = injectScreen().params;
}
