import { inject } from '@angular/core';
import { Validators } from '@angular/forms';
import { categoryLabel } from '@repositories/organization/category-label';
import { Course } from '@repositories/organization/course';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { switchMap, take } from 'rxjs';
import { type CardField, type Choice, choice, ownField, settingsCard, textField, toggle } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/** Material shows no label for a choice without a value. */
const none = { value: '', label: $localize`:@@none:None` };
const missing = $localize`:@@org_admin.bookings.label_missing:label missing`;

/** What the booking form can offer. */
export function bookingChoices(
  event: Pick<EventSource, 'categories' | 'categoryLabels' | 'categoryShortLabels' | 'tickets' | 'ticketLabels'>,
) {
  return {
    categories: event.categories.toArray().map((id) => ({ id, label: categoryLabel(event, id) || missing })),
    tickets: event.tickets.toArray().map((id) => ({ id, label: event.ticketLabels.get(id) || missing })),
  };
}

/** Which of the event's categories or tickets the form works with. */
function chosen(name: 'categories' | 'tickets', label: string): CardField<ReadonlySet<string>> {
  return ownField({
    label,
    read: ({ bookingConfig }): ReadonlySet<string> => new Set(bookingConfig[name]),
    send: (ids) => ({ bookingConfig: { [name]: [...ids] } }),
  });
}

function usual(
  name: 'defaultCategory' | 'defaultTicket',
  label: string,
  options: readonly { readonly id: string; readonly label: string }[],
): CardField<string> {
  const choices: readonly Choice<string>[] = [none, ...options.map((it) => ({ value: it.id, label: it.label }))];
  return choice({
    label,
    choices,
    isBeside: true,
    read: ({ bookingConfig }) => bookingConfig[name] ?? '',
    send: (id) => ({ bookingConfig: { [name]: id || null } }) as OrganizationFields,
  });
}

/** What the booking form asks. The templates `categories` and `tickets` are the page's. Saving also switches the form on. */
export function bookingFormCard(event: EventSource) {
  const { categories, tickets } = bookingChoices(event);
  const isShown = () => event.course === Course.HYBRID;
  return settingsCard({
    title: $localize`:@@org_admin.bookings.form:Booking form`,
    fields: {
      categories: chosen('categories', $localize`:@@org_admin.bookings.categories:Participant categories`),
      defaultCategory: usual('defaultCategory', $localize`:@@org_admin.bookings.default_category:Default category`, categories),
      tickets: chosen('tickets', $localize`:@@org_admin.menu.tickets:Tickets`),
      defaultTicket: usual('defaultTicket', $localize`:@@org_admin.bookings.default_ticket:Default ticket`, tickets),
      course: toggle({
        label: $localize`:@@org_admin.bookings.ask_course:Ask whether people take part on site or online`,
        isShown,
        read: ({ bookingConfig }) => bookingConfig.course,
        send: (course) => ({ bookingConfig: { course } }),
      }),
      defaultCourse: choice<Course | ''>({
        label: $localize`:@@org_admin.bookings.default_course:Default attendance`,
        choices: [
          { value: '', label: $localize`:@@booking-settings.default_course.none:None (attendee must select one)` },
          { value: Course.ON_PREMISE, label: $localize`:@@booking-settings.default_course.on_premise:On-site participation` },
          { value: Course.ONLINE, label: $localize`:@@booking-settings.default_course.online:Online participation only` },
        ],
        isBeside: true,
        isShown,
        read: ({ bookingConfig }) => bookingConfig.defaultCourse ?? '',
        send: (course) => ({ bookingConfig: { defaultCourse: course ? Course.toJson(course) : null } }) as OrganizationFields,
      }),
    },
    save: () => {
      const organizations = inject(OrganizationService);
      return (orgId, { bookingConfig }) =>
        organizations.organizationSource(orgId, false).pipe(
          take(1),
          switchMap((stored) => {
            const isOn = !!stored?.bookingConfig.isFormEnabled;
            return organizations.update(orgId, { bookingConfig: { ...bookingConfig, ...(!isOn && { isFormEnabled: true }) } });
          }),
        );
    },
  });
}

export const bookingEmailCard = settingsCard({
  title: $localize`:@@org_admin.menu.email_settings:Email settings`,
  fields: {
    adminEmail: textField({
      label: $localize`:@@org_admin.bookings.admin_email:E-mail address of the organiser`,
      hint: $localize`:@@org_admin.bookings.admin_email_hint:Questions about the booking form go there.`,
      validators: [Validators.email],
      read: ({ bookingFormAdminEmail }) => bookingFormAdminEmail,
      send: (email) => ({ bookingFormAdminEmail: email.trim() }),
    }),
  },
});
