import { contactEntry } from '@repositories/contact/address-book-entry';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { MembershipChange } from '@repositories/contact/membership';
import type { EventModel } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { isBooth, replyOf } from '@repositories/event/meeting-status';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { canPeopleChange } from '../shared/meeting-people';

/** What somebody does about who takes part. */
export type PeopleEvent =
  | { readonly type: 'PROFILE'; readonly accountId: string }
  | { readonly type: 'INVITE' | 'LEAVE' }
  | { readonly type: 'CHANGE'; readonly change: MembershipChange }
  | { readonly type: 'REMOVE'; readonly contact: ContactModel };

export interface ParticipantView {
  readonly accountId: string;
  /** Undefined while it is loading. */
  readonly contact?: ContactModel;
  /** Who can come at some of the times that were voted on has agreed to none yet. */
  readonly reply: MeetingReply | 'VOTED';
  /** With an exhibitor, visitor and staff meet on equal terms. */
  readonly isOrganizer: boolean;
  /** What organisers can do about them; empty for the others, who can only open the profile. */
  readonly actions: readonly ActionSheetAction<PeopleEvent>[];
}

/** Who has invited comes first. */
export function participantsOf(event: EventModel, contacts: ReadonlyMap<string, ContactModel>): readonly ParticipantView[] {
  const { creator, rsvp, admins } = event;
  const members = [...rsvp.keys()];
  return [...members.filter((id) => id === creator), ...members.filter((id) => id !== creator)].map((accountId) => ({
    accountId,
    contact: contacts.get(accountId),
    reply: answerOf(event, accountId),
    isOrganizer: !isBooth(event) && admins.includes(accountId),
    actions: actionsFor(event, contacts.get(accountId)),
  }));
}

function answerOf(event: EventModel, accountId: string): ParticipantView['reply'] {
  const reply = replyOf(event, accountId) ?? MeetingReply.NONE;
  return event.isTimePoll && (reply === MeetingReply.YES || reply === MeetingReply.MAYBE) ? 'VOTED' : reply;
}

function actionsFor(event: EventModel, contact: ContactModel | undefined): ParticipantView['actions'] {
  if (!contact || !event.iAmAdmin || !canPeopleChange(event)) return [];
  const { accountId } = contact;
  const profile = { label: $localize`:@@profile:Profile`, icon: 'kiv-contact', event: { type: 'PROFILE', accountId } } as const;
  if (!event.admins.includes(accountId))
    return [
      profile,
      {
        label: $localize`:@@agenda_lib.people.add_admin:Make organizer`,
        icon: 'kiv-preferences-security',
        event: { type: 'CHANGE', change: { addAdmins: [contactEntry(contact).json] } },
      },
      {
        label: $localize`:@@agenda_lib.people.remove:Remove from the meeting`,
        icon: 'kiv-contact-remove',
        event: { type: 'REMOVE', contact },
        isDestructive: true,
      },
    ];
  if (event.admins.length < 2) return [];
  return [
    profile,
    {
      label: $localize`:@@agenda_lib.people.remove_admin:Remove as organizer`,
      icon: 'kiv-remove-circle',
      event: { type: 'CHANGE', change: { removeAdmins: [accountId] } },
    },
  ];
}
