/*
 * Works out which form e-mails an event offers for a speaker, and words each label by what the
 * speaker's log says about earlier sendings.
 */
import type { Clock } from '@core/time/clock';
import { speakerFormInvitation, speakerFormReminder } from '@repositories/org-profile/org-profile.api';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import type { EventSource } from '../../frame/console-page';

/**
 * `first` is the label until the log has an entry with this `customEmailId`, `again` from then on.
 */
const invitation = {
  customEmailId: speakerFormInvitation,
  first: $localize`:@@org_admin.speaker_email.first:Send form email`,
  again: $localize`:@@org_admin.speaker_email.first_again:Resend form email`,
};
const reminder = {
  customEmailId: speakerFormReminder,
  first: $localize`:@@org_admin.speaker_email.second:Send form email #2`,
  again: $localize`:@@org_admin.speaker_email.second_again:Resend form email #2`,
};

/** The e-mails with the link to a speaker's form, with labels that say when each was sent to the speaker of the `log`. */
export function speakerEmails(
  { isLectureFilesEnabled, isLecturePartsEnabled }: Pick<EventSource, 'isLectureFilesEnabled' | 'isLecturePartsEnabled'>,
  clock: Clock,
  log: OrgProfileSource['emailLog'] = [],
): readonly { readonly customEmailId: string; readonly label: string }[] {
  // Either setting is enough for the reminder to be offered too.
  const emails = isLectureFilesEnabled || isLecturePartsEnabled ? [invitation, reminder] : [invitation];
  return emails.map(({ customEmailId, first, again }) => {
    // Other e-mails in the log do not count for this label.
    const times = log.filter((it) => it.customEmailId === customEmailId).map(({ date }) => date.getTime());
    if (!times.length) return { customEmailId, label: first };
    // The log may be in any order: with entries of June and May, June is shown.
    const last = Math.max(...times);
    // A time of 0 is the highest only if no entry has a later date, so one known date is enough to
    // be shown.
    if (!last) return { customEmailId, label: again }; // nobody knows when
    const sent = $localize`:@@org_admin.speaker_email.sent:sent on: ${clock.dateTimeAndZone(new Date(last))}:date:`;
    return { customEmailId, label: `${again} (${sent})` };
  });
}
