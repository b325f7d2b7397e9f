import { ChangeDetectionStrategy, Component, input } from '@angular/core';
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
  imports: [PortraitComponent],
  template: `
    <ul>
      @for (member of members(); track member.accountId) {
        <li><mv-portrait size="32" [photo]="member.photo" />{{ member.youOrNameOrEmail }}</li>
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
      display: flex;
      align-items: center;
      gap: var(--mv-2);
      max-width: 100%;
      overflow-wrap: anywhere;
      color: var(--mv-ink);
      font: var(--mv-body-s);
    }
  `,
})
export class MembersPopupComponent {
  readonly members = input.required<readonly ContactModel[]>();
}
