import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { PersonComponent } from '@ui-kit/people/person.component';

/** How many people fit into a tile, with the number of the others. */
const places = 8;

/** The people in a session, in one row. Who does not fit is counted, and a press on the number shows all. */
@Component({
  selector: 'kiv-unconference-lib-member-photos',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, ConnectOverlayDirective, PersonComponent, PortraitComponent],
  template: `
    @for (member of shown(); track member.orgProfileId) {
      <button
        type="button"
        kivProfileOverlayLibCardHover
        cardOnPress
        [cardOrgProfileId]="member.orgProfileId"
        [attr.aria-label]="member.fullName"
      >
        <mv-portrait size="34" [photo]="member.photo" />
      </button>
    }
    @if (others(); as others) {
      <button type="button" class="others" [kivConnectOverlay]="{ templateRef: all, label, showOn: isPhone ? 'click' : 'hover' }">
        +{{ others }}
      </button>
    }

    <ng-template #all>
      <ul>
        @for (member of members(); track member.orgProfileId) {
          <li>
            <button type="button" kivProfileOverlayLibCardHover cardOnPress [cardOrgProfileId]="member.orgProfileId">
              <mv-person [person]="member" />
            </button>
          </li>
        }
      </ul>
    </ng-template>
  `,
  styleUrl: './member-photos.component.scss',
})
export class MemberPhotosComponent {
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly label = $localize`:@@program_lib.attendee.list:Attendees`;

  readonly members = input.required<readonly OrgProfileProjection[]>();

  protected readonly shown = computed(() => this.members().slice(0, this.members().length > places ? places - 1 : places));
  protected readonly others = computed(() => this.members().length - this.shown().length);
}
