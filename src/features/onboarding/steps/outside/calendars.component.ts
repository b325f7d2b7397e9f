/*
 * Offers a button for each calendar provider that can be used here, and marks those already
 * connected. A click starts the provider's flow in OAuthLoginService. The outcome does not come
 * back through the button but through the account's providers, from which the check marks are
 * computed. No answer is collected, so going on emits SKIP.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LoginVia } from '@core/session/login-via.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { AccountService } from '@repositories/account/account.service';
import type { icons } from '@ui-kit/icons/icons';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

interface Calendar {
  /**
   * Identifies the button in the list and is compared with the account's providers for the check
   * mark.
   */
  readonly loginVia: LoginVia;
  readonly label: string;
  /**
   * Only names from the icon set are accepted, so a misspelt one fails to compile.
   */
  readonly icon: keyof typeof icons;
  /**
   * The template does not wait for the promise; success shows in connected.
   */
  connect(): Promise<void>;
}

/** Asks for access to the user's calendars at outside providers. Their pages open beside the questions. */
@Component({
  selector: 'kiv-onboard-lib-step-calendars',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" [hasSkip]="false" (action)="action.emit($event)" (next)="action.emit({ type: 'SKIP' })">
      <h1 i18n="@@onboard_lib.step_calendars.title">Connect your calendar</h1>
      <p i18n="@@onboard_lib.step_calendars.text">
        We will be able to read it. You can change this at any time under “Permissions” in the settings.
      </p>
      @for (calendar of calendars; track calendar.loginVia) {
        <button matButton="outlined" class="mv-large" type="button" (click)="calendar.connect()">
          <mat-icon [svgIcon]="calendar.icon" />
          {{ calendar.label }}
          @if (connected().has(calendar.loginVia)) {
            <mat-icon
              iconPositionEnd
              svgIcon="kiv-check"
              role="img"
              aria-hidden="false"
              aria-label="Connected"
              i18n-aria-label="@@onboard_lib.step_calendars.connected"
            />
          }
        </button>
      }
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepCalendarsComponent {
  private readonly oAuth = inject(OAuthLoginService);
  /**
   * Undefined until the service emits its providers.
   */
  private readonly providers = toSignal(inject(AccountService).provider);

  readonly view = input.required<StepView<'CALENDARS'>>();
  readonly action = output<StepEvent>();

  /**
   * Reads oAuth while the component is being constructed, so it has to stay below that field. The
   * filter runs once: providers that cannot be used for login get no button. With satisfies, each
   * entry is checked against Calendar.
   */
  protected readonly calendars = (
    [
      {
        loginVia: LoginVia.GOOGLE,
        label: $localize`:@@onboard_lib.step_calendars.google:Google calendar`,
        icon: 'kiv-provider-google',
        // An arrow function, so that this is still the component when the template calls it as a
        // method of the calendar.
        connect: () => this.oAuth.incrementWithGoogle(false, true),
      },
      {
        loginVia: LoginVia.MSGRAPH2,
        label: $localize`:@@onboard_lib.step_calendars.microsoft:Microsoft calendar`,
        icon: 'kiv-provider-microsoft',
        connect: () => this.oAuth.incrementWithMsGraph2(false, true),
      },
    ] satisfies Calendar[]
  ).filter(({ loginVia }) => this.oAuth.canLoginVia(loginVia));

  /**
   * Before the providers are known, the Set is made from undefined and is empty, so no button has
   * a check mark. It is computed anew when they change, and a new connection then gets its mark.
   */
  protected readonly connected = computed(() => new Set(this.providers()?.map(({ loginVia }) => loginVia)));
}
