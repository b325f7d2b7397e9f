import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { homeScreens } from './home-lib-route.service';
import { inboxScreens } from './inbox-lib-route.service';
import { ScreenService } from './screen.service';

/** Shows nothing: it opens the home of the event, or the inbox, and over it the dialog to which the URL belongs. */
@Component({
  selector: 'kiv-route-lib-dialog-over-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class DialogOverHomeComponent {
  constructor() {
    const screens = inject(ScreenService);
    const { current, params } = inject(UIRouter).globals;
    const [state, { ...own }] = [current.name!, params];
    const home = own['orgId'] ? screens.replace(homeScreens.home, own['orgId']) : screens.replace(inboxScreens.list);
    void home.then(() => screens.openDialog(state, own));
  }
}
