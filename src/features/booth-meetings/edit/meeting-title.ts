import type { MeetingEditView } from './meeting-edit.view-model';

/** The name of the meeting, once it is known. */
export function meetingTitle(view: MeetingEditView | undefined): string {
  const meeting = view?.meeting;
  if (!meeting || typeof meeting === 'string') return $localize`:@@screens.booth_meetings:Meetings at the booth`;
  return meeting.title;
}
