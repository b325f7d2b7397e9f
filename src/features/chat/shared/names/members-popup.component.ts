import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import type { ContactModel } from '@repositories/contact/contact.service';
import { PortraitComponent } from '@ui-kit/images/portrait.component';

/**
 * All members of a chat, for a panel at the place that names only some of them:
 *
 *     <button [kivConnectOverlay]="{ templateRef: members, showOn: 'hover', hoverDelay: 500 }">…</button>
 *     <ng-template #members><kiv-chat-lib-members-popup [members]="view().members" /></ng-template>
 */
@Component({
  selector: 'kiv-chat-lib-members-popup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, PortraitComponent],
  template: `
    <ul>
      @for (member of members(); track member.accountId) {
        <li>
          <button type="button" kivProfileOverlayLibCardHover cardOnPress [cardAccountId]="member.accountId">
            <mv-portrait size="32" [photo]="member.photo" />{{ member.youOrNameOrEmail }}
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2) var(--mv-4);
      max-width: 552px;
      margin: 0;
      padding: var(--mv-2);
      list-style: none;
    }

    li {
      max-width: 100%;
    }

    button {
      display: flex;
      align-items: center;
      gap: var(--mv-2);
      max-width: 100%;
      padding: 0;
      border: 0;
      border-radius: var(--mv-r-m);
      background: none;
      color: var(--mv-ink);
      font: var(--mv-body-s);
      overflow-wrap: anywhere;
      text-align: start;
      cursor: pointer;
    }
  `,
})
export class MembersPopupComponent {
  readonly members = input.required<readonly ContactModel[]>();
}
