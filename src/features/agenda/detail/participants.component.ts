import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { VendorSmallCardComponent } from '@features/exhibitors/shared/small-card/vendor-small-card.component';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { MeetingReply } from '@repositories/event/read-meeting';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { icons } from '@ui-kit/icons/icons';
import { PersonComponent } from '@ui-kit/people/person.component';
import { of } from 'rxjs';
import type { MeetingEvent, MeetingView } from './meeting-view';
import type { ParticipantView, PeopleEvent } from './participants-view';

const replies: Readonly<Record<ParticipantView['reply'], { readonly label: string; readonly icon: keyof typeof icons }>> = {
  [MeetingReply.NONE]: { label: $localize`:@@agenda_lib.detail.rsvp.none:No answer yet`, icon: 'kiv-waiting-list' },
  [MeetingReply.YES]: { label: $localize`:@@agenda_lib.detail.rsvp.yes:Accepted`, icon: 'kiv-check' },
  VOTED: { label: $localize`:@@agenda_lib.detail.rsvp.voted:Voted`, icon: 'kiv-check' },
  [MeetingReply.MAYBE]: { label: $localize`:@@agenda_lib.detail.rsvp.maybe:Maybe`, icon: 'kiv-mivora-question' },
  [MeetingReply.NO]: { label: $localize`:@@agenda_lib.detail.rsvp.no:Declined`, icon: 'kiv-close' },
};

/** Who meets, and what each has answered; first the exhibitor that the meeting is with. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-participant-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardHoverDirective, MatButton, MatIcon, PersonComponent, VendorSmallCardComponent],
  template: `
    @if (vendor(); as vendor) {
      <h2 i18n="@@company">Company</h2>
      <kiv-lecture-participant-lib-vendor-small-card
        [vendor]="vendor"
        (vendorClick)="action.emit({ type: 'VENDOR', orgVendorId: vendor.orgVendorId, vendorRole: vendor.vendorRole })"
      />
    }
    <h2>
      <ng-container i18n="@@chat_lib.group_details.participants">Participants</ng-container> <span>{{ participants().length }}</span>
    </h2>
    <ul>
      @for (participant of participants(); track participant.accountId) {
        @let accountId = participant.accountId;
        @let contact = participant.contact;
        <li>
          <button
            type="button"
            kivProfileOverlayLibCardHover
            [attr.aria-haspopup]="participant.actions.length ? 'menu' : null"
            [cardAccountId]="accountId"
            (click)="open($event, participant)"
          >
            <mv-person [person]="contact && { photo: contact.photo, fullName: contact.youOrNameOrEmail, secondLine: contact.secondLine }">
              <span class="status" [attr.data-reply]="participant.reply">
                <mat-icon [svgIcon]="replies[participant.reply].icon" />{{ replies[participant.reply].label }}
                @if (participant.isOrganizer) {
                  <span class="role">· <ng-container i18n="@@agenda_lib.detail.organizer">Organizer</ng-container></span>
                }
              </span>
            </mv-person>
          </button>
        </li>
      }
    </ul>
    @if (canInvite()) {
      <button matButton="tonal" type="button" (click)="action.emit({ type: 'PEOPLE', action: { type: 'INVITE' } })">
        <mat-icon svgIcon="kiv-contact-add" /><ng-container i18n="@@agenda_lib.people.add">Add participant</ng-container>
      </button>
    }
  `,
  styles: `
    @use '../../../ui-kit/people/person-row';

    h2 {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      margin-bottom: var(--mv-1);
      color: var(--mv-ink);
      font: var(--mv-title-s);

      span {
        padding: 0 var(--mv-2);
        border-radius: 10px;
        background: var(--mv-well);
        color: var(--mv-muted);
        font: var(--mv-caption);
        line-height: 20px;
      }
    }

    kiv-lecture-participant-lib-vendor-small-card {
      display: block;
      margin-bottom: var(--mv-5);
    }

    ul {
      margin: 0 calc(-1 * var(--mv-2));
      padding: 0;
      list-style: none;
    }

    li {
      @include person-row.row;

      &:last-child {
        border: 0;
      }
    }

    li button {
      @include person-row.button;
    }

    [matButton] {
      margin-top: var(--mv-4);
    }

    .status {
      display: flex;
      gap: var(--mv-1);
      align-items: center;
      color: var(--mv-muted);
      font: var(--mv-caption);
    }

    .status mat-icon {
      width: 16px;
      height: 16px;
    }

    [data-reply='Reply.YES'] mat-icon {
      color: var(--mv-success);
    }

    [data-reply='Reply.MAYBE'] mat-icon {
      color: var(--mv-warning);
    }

    [data-reply='Reply.NO'] mat-icon {
      color: var(--mv-error);
    }
  `,
})
export class ParticipantsComponent {
  readonly participants = input.required<MeetingView['participants']>();
  readonly vendor = input<MeetingView['vendor']>();
  readonly canInvite = input(false);
  readonly action = output<MeetingEvent>();

  protected readonly replies = replies;
  private readonly menus = inject(ActionMenuService);

  protected open({ currentTarget }: Event, { accountId, contact, actions }: ParticipantView): void {
    const chosen = actions.length
      ? this.menus.open(currentTarget as HTMLElement, contact?.nameOrEmail ?? '', actions)
      : of<PeopleEvent>({ type: 'PROFILE', accountId });
    chosen.subscribe((action) => this.action.emit({ type: 'PEOPLE', action }));
  }
}
