import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { InitialRouteService } from '@navigation/startup/initial-route.service';
import { PassageComponent } from './passage.component';

/** Where the app opens. */
@Component({
  selector: 'kiv-home-lib-root-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PassageComponent],
  template: '<kiv-home-lib-passage [way]="way" />',
})
export class RootViewComponent {
  protected readonly way = inject(InitialRouteService).go();
}
