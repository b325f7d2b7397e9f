import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { timer } from 'rxjs';

const TIME_TO_READ = 3_000;

/** For a URL that matches no screen: shows a notice, and redirects home. */
@Component({
  selector: 'kiv-home-lib-invalid-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p i18n="@@home_lib.invalid.slogan">Let's mivora!</p>
    <h1 i18n="@@home_lib.invalid.title">404: Not Found</h1>
    <p i18n="@@home_lib.invalid.text">There is nothing to see here. We will redirect you in a second...</p>
  `,
  styleUrl: './invalid.component.scss',
})
export class InvalidViewComponent {
  constructor() {
    const home = inject(LoginDependentHomeRouteService);
    timer(TIME_TO_READ)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void home.goHome());
  }
}
