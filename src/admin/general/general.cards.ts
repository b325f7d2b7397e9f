/*
 * Declares the cards for an event's general settings: names and texts, organisers, dates,
 * languages and timezone. A field pairs read, which takes the form's value from the source, with
 * send, which turns the edited value into a part of the changes. Where a card has losses or save,
 * these are factories: they inject their services when called, and the functions they return work
 * later without an injection context.
 */
import { inject } from '@angular/core';
import { Validators } from '@angular/forms';
import { Locale } from '@core/locale/locale.api';
import { LoginService } from '@core/session/login.service';
import { type Period, PeriodCollection } from '@core/time/period.api';
import type { AgencyChanges } from '@repositories/agency/agency.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgAdminActionTarget } from '@ui-kit/help/org-admin-action-target.api';
import { first, switchMap, tap } from 'rxjs';
import { lossOf } from '../card/loss-of';
import { type CardChange, ownField, settingsCard, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { DayLossesService } from '../lectures/moved-event/day-losses.service';
import { MovedEventService } from '../lectures/moved-event/moved-event.service';

/**
 * Narrowed to the two properties that the language card reads, so the source of an agency fits as
 * well as that of an event.
 */
type LanguageSource = Pick<EventSource, 'locales' | 'timezone'>;
type LanguageChanges = Pick<AgencyChanges, 'locales' | 'timezone'>;

/** The longest name of an event. */
export const EVENT_NAME_LENGTH = 30;

export const nameCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.name_and_description:Name and description`,
  fields: {
    name: translatedField({
      label: $localize`:@@org_admin.config_lib.event_name:Event name`,
      required: true,
      maxlength: EVENT_NAME_LENGTH,
      help: 'GENERAL_EVENT_NETWORK_NAME',
      helpBox: 'GENERAL_EVENT_NETWORK_NAME',
      anchor: OrgAdminActionTarget.ORG_NAME,
      read: (event) => event.nameSource,
      send: (name) => ({ name }),
    }),
    description: translatedField({
      label: $localize`:@@org_admin.config_lib.subtitle:Subtitle`,
      maxlength: 1024,
      // The labels and the properties are crossed: what the user sees as the subtitle is the
      // event's description, and what they see as the description is its text.
      read: (event) => event.descriptionSource,
      send: (description) => ({ description }),
    }),
    text: translatedField({
      label: $localize`:@@org_admin.config_lib.description:Description`,
      hint: $localize`:@@org_admin.config_lib.description_hint:For the event's page on the web. The app shows the subtitle.`,
      isLong: true,
      maxlength: 10_000,
      help: 'GENERAL_EVENT_DESCRIPTION',
      helpBox: 'GENERAL_EVENT_DESCRIPTION',
      read: (event) => event.textSource,
      send: (text) => ({ text }),
    }),
  },
});

/**
 * The name between the colons after the expression is that of the placeholder, by which
 * translations refer to the number. Renaming it breaks them.
 */
export const organisersLose = (count: string) =>
  $localize`:@@org_admin.losses.removed_organisers:Other organisers who can no longer open the event's console: ${count}:count:. Those who do not take part in the event can no longer enter it.`;

export const outsidersLose = $localize`:@@org_admin.losses.outsiders:People who are not in the event can no longer read its name, dates and place, or open its ticket shop, if it has one.`;

/** How many others lose their rights. Whoever removes themselves was asked when they did. Needs an injection context. */
export function removedAdmins() {
  const ownId = inject(LoginService).accountId();
  // Runs over the former organisers, so added ones do not count. If a, b and c organised the
  // event, the user is a, and b alone remains, the result is 1: c was removed, and a is skipped as
  // the user's own account.
  return ({ from: { admins }, values }: CardChange<{ readonly admins: readonly string[] }>): number =>
    admins.filter((id) => id !== ownId && !(values['admins'] as readonly string[]).includes(id)).length;
}

/** Who organises the event: the ids of their accounts. */
export const permissionsCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.permissions:Permissions`,
  help: 'GENERAL_EVENT_PERMISSIONS',
  helpBox: 'GENERAL_EVENT_PERMISSIONS',
  fields: {
    admins: ownField({
      label: $localize`:@@org_admin.config_lib.organisers:Organisers`,
      validators: [Validators.required],
      read: (event) => event.admins,
      send: (admins) => ({ admins }),
    }),
  },
  losses: () => {
    // Called here and not in the function below, because it injects the login service.
    const removed = removedAdmins();
    return (change) => [lossOf(removed(change), organisersLose)];
  },
});

export const timeCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.time_and_date:Time and date`,
  help: 'GENERAL_EVENT_TIME_AND_DATE',
  helpBox: 'GENERAL_EVENT_TIME_AND_DATE',
  fields: {
    occurs: ownField<readonly Period[]>({
      label: $localize`:@@org_admin.config_lib.time_and_date:Time and date`,
      read: (event) => event.occurs.periods,
      // The form holds Period objects. The collection turns them into the JSON that the changes
      // carry.
      send: (periods) => ({ occurs: new PeriodCollection(periods).toPeriodJson().periods }),
    }),
  },
  losses: () => {
    const losses = inject(DayLossesService);
    // Compares the event as it was with the periods in the form, which are not saved yet.
    return ({ from, values }) => [losses.of(from, values['occurs'] as readonly Period[])];
  },
  save: () => {
    const [events, moved] = [inject(OrganizationService), inject(MovedEventService)];
    // Reads the event before it updates it, because the former periods are needed afterwards.
    // Taking just the first value matters: if the source emitted again after the update, switchMap
    // would start another one.
    return (orgId, changes) =>
      events.organizationSource(orgId, false).pipe(
        first(),
        switchMap((before) =>
          events.update(orgId, changes).pipe(
            tap((state) => {
              // States other than SUCCESS pass on to the caller without any follow-up, so sessions
              // are not dealt with for dates that were not saved.
              if (state.status !== 'SUCCESS') return;
              // Gets the former and the new periods, both as the repository gives them and not as
              // the form held them.
              moved.follow(state.model, before!.occurs.periods, state.model.occurs.periods);
            }),
          ),
        ),
      );
  },
});

/** Of an event or an agency. `mv-language-card` shows it. */
export const languageCard = {
  title: $localize`:@@org_admin.config_lib.languages_and_timezone:Languages and timezone`,
  fields: {
    locales: ownField<readonly Locale[], LanguageSource, LanguageChanges>({
      label: $localize`:@@org_admin.config_lib.languages:Languages`,
      read: ({ locales }) => locales,
      // The arrow function passes on the locale alone. Handing toJson to map directly would also
      // give it the index.
      send: (locales) => ({ locales: locales.map((it) => Locale.toJson(it)) }),
    }),
    timezone: ownField<string, LanguageSource, LanguageChanges>({
      label: $localize`:@@org_admin.config_lib.timezone_star:Timezone *`,
      read: ({ timezone }) => timezone,
      send: (timezone) => ({ timezone }),
    }),
  },
};
