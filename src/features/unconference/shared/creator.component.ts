import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { PortraitComponent } from '@ui-kit/images/portrait.component';

/** Who has started a session, on its coloured tile. A press shows who that is. */
@Component({
  selector: 'kiv-unconference-lib-creator',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, PortraitComponent],
  template: `
    <button type="button" kivProfileOverlayLibCardHover cardOnPress [cardOrgProfileId]="person().orgProfileId">
      <mv-portrait size="34" [photo]="person().photo" />
      <span>{{ person().fullName }}</span>
    </button>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }

    button {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      max-width: 100%;
      padding: 0;
      border: 0;
      border-radius: var(--mv-r-m);
      background: none;
      color: inherit;
      font: var(--mv-label);
      cursor: pointer;
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class CreatorComponent {
  readonly person = input.required<Pick<OrgProfileProjection, 'orgProfileId' | 'photo' | 'fullName'>>();
}
