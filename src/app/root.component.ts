import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { NgUiUrlHandlingService } from '@navigation/routers/ng-ui-url-handling.service';
import { UIView } from '@uirouter/angular';

/** The page: one of the two routers. What lies over every screen (calls, chat windows, a floating video) is added below them. */
@Component({
  selector: 'kiv-mivora-app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [RouterOutlet, UIView],
  template: `
    @if (urls.isNgRoute()) {
      <router-outlet />
    } @else {
      <ui-view />
    }
  `,
})
export class RootComponent {
  protected readonly urls = inject(NgUiUrlHandlingService);
}
