/*
 * Draws the splash that the service currently holds and sends a tap back to it as `hide()`. The
 * service does all the timing; here its state is only joined with the event's record and turned
 * into a signal for the template. Once the service emits undefined, the whole element leaves the
 * page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OrganizationService } from '@repositories/organization/organization.service';
import { map, of, switchMap } from 'rxjs';
import { SplashScreenService } from './splash-screen.service';

/** The event's own splash picture, or else the app's logo above the event's logo and name. A tap dismisses it. */
@Component({
  selector: 'kiv-menu-lib-splash-screen',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (view(); as view) {
      <!-- Hidden from screen readers: they and the keyboard can already use the screen behind it. -->
      <div class="splash" aria-hidden="true" [class.is-fading]="view.isFading" (click)="splashes.hide()">
        @if (view.event; as event) {
          @if (event.splashscreen) {
            <img class="picture" alt="" [src]="event.splashscreen" />
          } @else {
            <img class="app" src="favicon.svg" i18n-alt="@@menu_lib.splash.app_logo" alt="Mivora logo" />
            <p i18n="@@menu_lib.splash.welcome">Welcome to</p>
            <div class="event">
              @if (event.logo && !event.isDefaultPhoto) {
                <img
                  i18n-alt="@@menu_lib.splash.org_logo"
                  alt="Organization logo"
                  [class.needs-room]="event.name.length > 23"
                  [src]="event.logo"
                />
              }
              <strong [class.is-long]="event.name.length > 15">{{ event.name }}</strong>
            </div>
          }
        }
      </div>
    }
  `,
  styleUrl: './splash-screen.component.scss',
})
export class SplashScreenComponent {
  private readonly organizations = inject(OrganizationService);
  protected readonly splashes = inject(SplashScreenService);

  protected readonly view = toSignal(
    this.splashes.splash.pipe(
      switchMap((splash) => {
        // `switchMap` has by now dropped the previous event's record, so a late answer for it
        // cannot bring back a splash that was hidden or replaced.
        if (!splash) return of(undefined);
        // A missing event, or one that is not normal, leaves `event` undefined: the `.splash`
        // element then stands empty, but still fades and can be tapped away.
        return this.organizations
          .organizationModel(splash.orgId, true)
          .pipe(map((event) => ({ isFading: splash.isFading, event: event?.isNormal() ? event : undefined })));
      }),
    ),
  );
}
