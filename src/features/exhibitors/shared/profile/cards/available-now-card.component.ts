import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { AvailableNowView, VendorDisplayEvent } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** Those of the staff whom users can call right now. */
@Component({
  selector: 'kiv-vendor-display-lib-available-now-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, CardHoverDirective, MatIcon, PersonComponent],
  template: `
    <mv-vendor-card heading="Available now" i18n-heading="@@vendor_detail_lib.available_now_card.available_now">
      @for (person of view(); track person.orgProfileId) {
        <button
          type="button"
          kivProfileOverlayLibCardHover
          [cardOrgProfileId]="person.orgProfileId"
          [attr.aria-disabled]="isCallStarting()"
          (click)="isCallStarting() || action.emit({ type: 'STAFF_CLICK', orgProfileId: person.orgProfileId })"
        >
          <span class="cdk-visually-hidden" i18n="@@phone_lib.ring.video_call">Video call</span>
          <mv-person [person]="person" />
          <mat-icon svgIcon="kiv-videocam" />
        </button>
      }
    </mv-vendor-card>
  `,
  styles: `
    @use '../../../../../ui-kit/people/person-row';

    button {
      @include person-row.button;
      width: 100%;
      border: 1px solid var(--mv-line);

      + button {
        margin-top: var(--mv-2);
      }
    }

    mat-icon {
      flex: none;
      color: var(--mv-accent);
    }
  `,
})
export class AvailableNowCardComponent {
  readonly view = input.required<readonly AvailableNowView[]>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly isCallStarting = toSignal(inject(LazyPhoneCallService).inProgress);
}
