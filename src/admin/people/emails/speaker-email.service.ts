/*
 * Puts the sending of one e-mail to many people into the form that `PeopleChangeService` can run.
 * `send` hands over the ids with a question for the user, a request for a single person and the
 * texts for each outcome. The promise of `run` goes back to the caller as it is.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { orgProfileApi, speakerFormInvitation, speakerFormReminder } from '@repositories/org-profile/org-profile.api';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import { refusedChange } from '../../card/refused-change';
import { PeopleChangeService } from '../table/people-change.service';

/**
 * A whole sentence, because `send` puts it in front of `unreachable` with a space between. A
 * caller who passes a `purpose` replaces both sentences.
 */
const invitationPurpose = $localize`:@@org_admin.speakers.emails.text:It asks them to fill in the form about themselves, and has a link to it.`;
const reminderPurpose = $localize`:@@org_admin.speakers.emails.reminder:It reminds speakers to fill in the form about themselves, and links to it.`;
const unreachable = $localize`:@@org_admin.speakers.emails.unreachable:Afterwards, you see who has no email address.`;

/** Sends many speakers the link to their form. */
@Injectable({ providedIn: 'root' })
export class SpeakerEmailService {
  private readonly speakers = inject(SpeakerService);
  private readonly changes = inject(PeopleChangeService);

  /**
   * Asks first, and says what the email is for. Resolves to those for whom it has failed, which the user is told; undefined if the user does
   * not want it.
   */
  send(
    people: readonly OrgProfileId[],
    customEmailId: string = speakerFormInvitation,
    purpose = `${customEmailId === speakerFormReminder ? reminderPurpose : invitationPurpose} ${unreachable}`,
  ): Promise<readonly OrgProfileId[] | undefined> {
    // Exactly 1 takes the title in the singular; 2 gives "each of 2 speakers".
    const count = people.length;
    return this.changes.run(people, {
      question: {
        title:
          count === 1
            ? $localize`:@@org_admin.speakers.emails.title_one:Send an email to one speaker?`
            : $localize`:@@org_admin.speakers.emails.title:Send an email to each of ${numberText(count)}:count: speakers?`,
        text: purpose,
        ok: $localize`:@@org_admin.speakers.emails.send:Send`,
      },
      // Handles one id, with the same e-mail for everybody in the run.
      change: (id) => this.speakers.email(id, customEmailId),
      done: (done, count) => $localize`:@@org_admin.speakers.emails.done:Emails sent: ${done}:done: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.speakers.emails.failed:Not sent: ${failed}:failed: of ${count}:count:`,
      // A failed sending gets advice about the address; the other reasons keep the general text of
      // `refusedChange`.
      refused: (refusal) =>
        refusal.reason === orgProfileApi.sendForm.reasonEnum.SEND_FAILED
          ? $localize`:@@org_admin.speakers.emails.no_address:Please check the email address.`
          : refusedChange(refusal),
      // The e-mail may have gone out, so the text points to the date of the last one first:
      // sending again at once could deliver it twice.
      unsure: (name) =>
        $localize`:@@org_admin.speakers.emails.unsure:We could not confirm whether the email to ${name}:name: was sent. Before you send it again, open the speaker to see when the last one was sent.`,
    });
  }
}
