/*
 * Defines the fields with which organisers change a registration: category, ticket, attendance and
 * payment. The choices come from the event, while the values come from the booking and go back as
 * partial changes. An empty choice needs care on the way, because the form holds it as an empty
 * string and the update as null.
 */
import type { BookingFields } from '@repositories/booking/booking.api';
import type { BookingModel } from '@repositories/booking/booking.service';
import { Course } from '@repositories/organization/course';
import { categoryChoices, ticketChoices } from '../../card/event-choices';
import { NoTicketsComponent } from '../../card/no-tickets.component';
import { type CardFields, type Choice, choice, toggle } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/**
 * Only what the fields read, so that callers need not supply a whole booking.
 */
type Draft = Pick<BookingModel, 'category' | 'ticket' | 'course' | 'isPaid'>;
type Event = Pick<EventSource, 'course' | 'tickets' | 'ticketLabels' | 'categories' | 'categoryLabels' | 'categoryShortLabels'>;

/**
 * The Record type makes sure that a new kind of attendance cannot be added without a label.
 */
export const registrationCourseLabels: Readonly<Record<Course, string>> = {
  [Course.ON_PREMISE]: $localize`:@@booking_form_edit.course.on_premise:On-site participation`,
  [Course.ONLINE]: $localize`:@@booking_form_eidt.course.online:Online participation only`,
  [Course.HYBRID]: $localize`:@@booking_form_eidt.course.hybrid:Online and/or on-site participation`,
};

/** What organisers change of a registration. */
export function registrationFields(event: Event): CardFields<Draft, Partial<BookingFields>> {
  // Material shows no label for a choice without a value.
  const withNone = (choices: readonly Choice<string>[]) => [{ value: '', label: $localize`:@@none:None` }, ...choices];
  return {
    category: choice({
      label: $localize`:@@participant_lib.hint.category:Category`,
      choices: withNone(categoryChoices(event)),
      // A missing category becomes the empty string, which selects the entry “None” that withNone
      // puts in front.
      read: ({ category }) => category ?? '',
      // The way back: 'vip' is sent as 'vip', but the empty string as null, which clears the
      // category. Leaving the key out would say nothing about it.
      send: (category) => ({ category: category || null }),
    }),
    ticket: choice({
      label: $localize`:@@org_admin.tickets.ticket:Ticket`,
      choices: withNone(ticketChoices(event)),
      ifEmpty: NoTicketsComponent,
      // Follows the same rule as the category, in both directions.
      read: ({ ticket }) => ticket ?? '',
      send: (ticket) => ({ ticket: ticket || null }),
    }),
    course: choice({
      label: $localize`:@@org_admin.tickets.course:Attendance`,
      choices: Course.values.map((value) => ({ value, label: registrationCourseLabels[value] })),
      // Participants have a choice only at a hybrid event. For an event that is purely on site or
      // online, the field is hidden.
      isShown: () => event.course === Course.HYBRID,
      read: ({ course }) => course,
      // The update takes the JSON form of the value, not the Course that the model and the choices
      // use.
      send: (course) => ({ course: Course.toJson(course) }),
    }),
    isPaid: toggle({
      label: $localize`:@@org_admin.bookings.paid:The payment has arrived`,
      read: ({ isPaid }) => isPaid,
      send: (isPaid) => ({ isPaid }),
    }),
  };
}
