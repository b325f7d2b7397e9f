/*
 * Declares the three settings cards for bookings. A field reads its value from the event and turns
 * an entered value into a partial update, and the parts that share `bookingConfig` are merged into
 * one. The lists of categories and tickets are tied to their defaults: a default is offered only
 * from what is ticked, and either field can clear it. The booking form card also has a save of its
 * own, which looks at the stored settings before it sends anything.
 */
import { inject, type Type } from '@angular/core';
import type { FormValues } from '@core/forms/record-form';
import { categoryLabel } from '@repositories/organization/category-label';
import { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { switchMap, take } from 'rxjs';
import { NoTicketsComponent } from '../../card/no-tickets.component';
import {
  type CardField,
  type Choice,
  choice,
  emailField,
  optionsField,
  settingsCard,
  toggle,
  translatedField,
} from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/** Material shows no label for a choice without a value. */
const none = { value: '', label: $localize`:@@none:None` };
/**
 * Keeps a category or ticket without a name visible as a choice.
 */
const missing = $localize`:@@org_admin.bookings.label_missing:label missing`;

/**
 * These names serve both as fields of the card and as keys of `bookingConfig`, so they must be the
 * same in both places.
 */
type List = 'categories' | 'tickets';

/** What the booking form can offer. */
const offers: { readonly [L in List]: (event: EventSource) => readonly Choice<string>[] } = {
  // `||` also treats an empty label as missing.
  categories: (event) => event.categories.toArray().map((value) => ({ value, label: categoryLabel(event, value) || missing })),
  tickets: ({ tickets, ticketLabels }) => tickets.toArray().map((value) => ({ value, label: ticketLabels.get(value) || missing })),
};

/**
 * Form values are untyped, so the cast relies on the field named `list` holding a set, as `chosen`
 * reads it.
 */
const chosenIn = (values: FormValues, list: List) => values[list] as ReadonlySet<string>;

/** Which of the event's categories or tickets the form works with. The default is one of them. */
function chosen(list: List, usual: string, declared: { readonly label: string; readonly ifEmpty?: Type<unknown> }) {
  return optionsField({
    ...declared,
    choices: offers[list],
    read: ({ bookingConfig }): ReadonlySet<string> => new Set(bookingConfig[list]),
    send: (ids, values) => {
      // Looks at the default as it stands in the form, not as stored. With `day` as default, the
      // tickets `week` alone give `{ tickets: ['week'], defaultTicket: null }`; with `day` and
      // `week` the default is not mentioned.
      const isDefaultGone = !!values[usual] && !ids.has(values[usual] as string);
      return { bookingConfig: { [list]: [...ids], ...(isDefaultGone && { [usual]: null }) } };
    },
  });
}

/**
 * The default that goes with a list made by `chosen`. It follows the boxes ticked at present, even
 * before they are saved.
 */
function usual(name: 'defaultCategory' | 'defaultTicket', list: List, label: string): CardField<string> {
  return choice({
    label,
    // All offers are listed, and each decides by the current values whether it shows; so unticking
    // a category removes it here at once.
    choices: (event) => [
      none,
      ...offers[list](event).map((it) => ({ ...it, isShown: (values: FormValues) => chosenIn(values, list).has(it.value) })),
    ],
    isBeside: true,
    // With nothing ticked there is nothing to be the default, so the field goes away. `chosen`
    // then clears a default that was set.
    isShown: (values) => chosenIn(values, list).size > 0,
    read: ({ bookingConfig }) => bookingConfig[name] ?? '',
    // “None” is in no list and therefore becomes null, as does an id that has been unticked
    // meanwhile.
    send: (id, values) => ({ bookingConfig: { [name]: chosenIn(values, list).has(id) ? id : null } }),
  });
}

/**
 * Only a hybrid event leaves people a choice of how to take part; both fields on participation
 * depend on this.
 */
const isShown = (_: FormValues, { course }: EventSource) => course === Course.HYBRID;

/** What the booking form asks. Saving also switches the form on. */
export const bookingFormCard = settingsCard({
  title: $localize`:@@org_admin.bookings.form:Booking form`,
  fields: {
    categories: chosen('categories', 'defaultCategory', {
      label: $localize`:@@org_admin.bookings.categories:Participant categories`,
    }),
    defaultCategory: usual('defaultCategory', 'categories', $localize`:@@org_admin.bookings.default_category:Default category`),
    tickets: chosen('tickets', 'defaultTicket', { label: $localize`:@@org_admin.menu.tickets:Tickets`, ifEmpty: NoTicketsComponent }),
    defaultTicket: usual('defaultTicket', 'tickets', $localize`:@@org_admin.bookings.default_ticket:Default ticket`),
    course: toggle({
      label: $localize`:@@org_admin.bookings.ask_course:Ask whether people take part on site or online`,
      isShown,
      read: ({ bookingConfig }) => bookingConfig.course,
      send: (course) => ({ bookingConfig: { course } }),
    }),
    defaultCourse: choice<Course | ''>({
      label: $localize`:@@org_admin.bookings.default_course:Default kind of participation`,
      choices: [
        { value: '', label: $localize`:@@booking-settings.default_course.none:None (attendee must select one)` },
        { value: Course.ON_PREMISE, label: $localize`:@@booking-settings.default_course.on_premise:On-site participation` },
        { value: Course.ONLINE, label: $localize`:@@booking-settings.default_course.online:Online participation only` },
      ],
      isBeside: true,
      isShown,
      read: ({ bookingConfig }) => bookingConfig.defaultCourse ?? '',
      // “None” is stored as null, which `read` turns back into the value of that choice.
      send: (course) => ({ bookingConfig: { defaultCourse: course ? Course.toJson(course) : null } }),
    }),
  },
  // `inject` has to run while the card is being set up, so the service is fetched here and the
  // returned function can be called at any later time.
  save: () => {
    const organizations = inject(OrganizationService);
    // `take(1)` limits a save to one update. Without it, each later change of the stored event
    // would send the same changes again. Only `bookingConfig` is passed on, so a field added to
    // this card must send its value inside it.
    return (orgId, { bookingConfig }) =>
      organizations.organizationSource(orgId, false).pipe(
        take(1),
        switchMap((stored) => {
          // An event that is not there counts as switched off, so the flag is then sent as well.
          const isOn = !!stored?.bookingConfig.isFormEnabled;
          return organizations.update(orgId, { bookingConfig: { ...bookingConfig, ...(!isOn && { isFormEnabled: true }) } });
        }),
      );
  },
});

/** How the booking form is worded. */
export const bookingTextsCard = settingsCard({
  title: $localize`:@@org_admin.bookings.texts:Texts of the booking form`,
  fields: {
    title: translatedField({
      label: $localize`:@@org_admin.exhibitor_form.title:Title of the form`,
      maxlength: 250,
      // The texts lie directly on the event, not within `bookingConfig`, so this card needs no
      // special save.
      read: ({ bookingFormTitle }) => bookingFormTitle,
      send: (bookingFormTitle) => ({ bookingFormTitle }),
    }),
    button: translatedField({
      label: $localize`:@@org_admin.exhibitor_form.button:Label of the button`,
      maxlength: 250,
      isBeside: true,
      read: ({ bookingFormButton }) => bookingFormButton,
      send: (bookingFormButton) => ({ bookingFormButton }),
    }),
    terms: translatedField({
      label: $localize`:@@user_menu_lib.terms:Terms and conditions`,
      isLong: true,
      maxlength: 10_000,
      read: ({ bookingFormTnC }) => bookingFormTnC,
      send: (bookingFormTnC) => ({ bookingFormTnC }),
    }),
    isEditable: toggle({
      label: $localize`:@@org_admin.bookings.editable:People can change what they have booked`,
      read: ({ bookingIsEditable }) => bookingIsEditable,
      send: (bookingIsEditable) => ({ bookingIsEditable }),
    }),
  },
});

/**
 * Holds just the address for questions, which also lies directly on the event.
 */
export const bookingEmailCard = settingsCard({
  title: $localize`:@@org_admin.menu.email_settings:Email settings`,
  fields: {
    adminEmail: emailField({
      label: $localize`:@@org_admin.bookings.admin_email:Organiser's email address`,
      hint: $localize`:@@org_admin.bookings.admin_email_hint:Questions about the booking form go there.`,
      read: ({ bookingFormAdminEmail }) => bookingFormAdminEmail,
      send: (email) => ({ bookingFormAdminEmail: email }),
    }),
  },
});
