/*
 * Defines the variables that a text can use, such as {event_name}, and works out their values for
 * one recipient, event and language. The table holds a function for each, and offered picks those
 * that suit the target group. Both valuesOf and variablesFor start from that choice, so the editor
 * explains the same variables that get filled in. The function say, which the rendering of e-mails
 * also uses, turns a translated text into the language of the context.
 */
import { Locale } from '../../../src/core/locale/locale.api';
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { PeriodCollection } from '../../../src/core/time/period.api';
import type { EmailTemplateJson, EmailVariableJson } from '../../../src/repositories/email-template/email-template.api';
import { openDates } from '../../../src/repositories/organization/event-dates';
import { recordsIn } from '../../records/entities';
import { type Reader, translate } from '../../records/present';
import type { Backend } from '../../server/backend';
import { type SystemTexts, systemTexts as texts } from '../../world/words';
import { profileIdOf } from '../../records/event-access';

export type TargetGroup = EmailTemplateJson['targetGroup'];
/**
 * The type of a stored event, taken from the second parameter of the map's set.
 */
type Event = Parameters<Backend['world']['event']['set']>[1];

/** What an e-mail is about, who gets it, and in which language. */
export interface EmailContext {
  readonly backend: Backend;
  readonly event?: Event;
  /** The event whose branding the e-mail has. */
  readonly branding?: Event;
  readonly targetGroup: TargetGroup;
  /** With the id of their profile. */
  readonly recipient: { readonly id: string; readonly name: string; readonly photo?: string | null };
  readonly locale: Locale;
  /** The event or the agency that has written it. */
  readonly ownerId?: string;
}

interface Variable extends Pick<EmailVariableJson, 'contexts'> {
  readonly help: SystemTexts;
  /** For this group only. */
  readonly group?: TargetGroup;
  /**
   * May give null or undefined, for instance without an event. In valuesOf that becomes an empty
   * text.
   */
  readonly value: (context: EmailContext) => string | null | undefined;
}

/**
 * The key is the name between the braces. It may have only letters, digits and underscores, as the
 * layouts are searched for \w+. The order here is also the order in the list for the editor.
 */
const variables: Readonly<Record<string, Variable>> = {
  first_name: {
    contexts: ['TEXT'],
    help: texts('First name', 'Vorname', 'Prénom', 'Nombre', 'Nome próprio'),
    // Everything before the first space. A name without a space is used whole.
    value: ({ recipient }) => recipient.name.split(' ')[0],
  },
  name: {
    contexts: ['TEXT'],
    help: texts('Full name', 'Vor- und Nachname', 'Prénom et nom', 'Nombre y apellidos', 'Nome e apelido'),
    value: ({ recipient }) => recipient.name,
  },
  company: {
    contexts: ['TEXT'],
    help: texts('Exhibitor', 'Ausstellende Firma', 'Exposant', 'Expositor', 'Expositor'),
    group: 'VENDOR',
    value: companyOf,
  },
  event_name: {
    contexts: ['TEXT'],
    help: texts('Name of the event', 'Name der Veranstaltung', 'Nom de l’événement', 'Nombre del evento', 'Nome do evento'),
    value: (context) => say(context, context.event?.nameSource),
  },
  event_dates: {
    contexts: ['TEXT'],
    help: texts('Dates of the event', 'Datum der Veranstaltung', 'Dates de l’événement', 'Fechas del evento', 'Datas do evento'),
    value: datesOf,
  },
  event_city: {
    contexts: ['TEXT'],
    help: texts('Town of the event', 'Ort der Veranstaltung', 'Ville de l’événement', 'Ciudad del evento', 'Cidade do evento'),
    value: (context) => say(context, context.event?.citySource),
  },
  event_logo: {
    contexts: ['IMAGE'],
    help: texts('Logo of the event', 'Logo der Veranstaltung', 'Logo de l’événement', 'Logotipo del evento', 'Logótipo do evento'),
    value: ({ event }) => event?.logo,
  },
  event_photo: {
    contexts: ['IMAGE'],
    help: texts('Picture of the event', 'Bild der Veranstaltung', 'Image de l’événement', 'Imagen del evento', 'Imagem do evento'),
    value: ({ event }) => event?.photo,
  },
  event_url: {
    contexts: ['ACTION_URL', 'TEXT'],
    help: texts(
      'Start page of the event',
      'Startseite der Veranstaltung',
      'Page d’accueil de l’événement',
      'Página de inicio del evento',
      'Página inicial do evento',
    ),
    value: linkTo('START'),
  },
  program_url: {
    contexts: ['ACTION_URL', 'TEXT'],
    help: texts('Programme', 'Programm', 'Programme', 'Programa', 'Programa'),
    value: linkTo('LECTURES'),
  },
  exhibitors_url: {
    contexts: ['ACTION_URL', 'TEXT'],
    help: texts('Exhibitors', 'Ausstellende', 'Exposants', 'Expositores', 'Expositores'),
    value: linkTo('VENDORS'),
  },
};

/** What stands for each variable that the e-mail can have. */
export type Values = ReadonlyMap<string, string>;

export function valuesOf(context: EmailContext): Values {
  // An empty text is not the same as a missing entry: when a layout is filled, a known variable
  // without a value vanishes, while one that is not offered, such as {company} outside the VENDOR
  // group, stays visible with its braces.
  return new Map(offered(context).map(([name, { value }]) => [name, value(context) ?? '']));
}

/** The variables for the editor, explained in the language of its user. */
export function variablesFor(context: EmailContext, reader: Reader): readonly EmailVariableJson[] {
  const values = valuesOf(context);
  // Two languages meet here: the help is in that of the reader, the sample in that of the e-mail.
  // The sample is there for each name, because valuesOf goes through the same list.
  return offered(context).map(([name, { contexts, help }]) => ({
    name,
    contexts,
    help: translate(reader)(help),
    sample: values.get(name)!,
  }));
}

function offered({ targetGroup }: EmailContext) {
  // A variable without a group is for everyone.
  return Object.entries(variables).filter(([, { group }]) => !group || group === targetGroup);
}

export function say({ backend, locale, ownerId }: EmailContext, text?: TranslatedTextJson | null): string {
  // The owner goes along with the language as the second argument, so a context should name the
  // event or agency whose texts it holds.
  return translate({ world: backend.world, language: Locale.getName(locale) }, ownerId)(text);
}

/** The exhibitor for whom the recipient works. Who works for none sees a sample. */
function companyOf(context: EmailContext): string {
  // Without an event, the lookup runs with an empty id.
  const exhibitors = recordsIn(context.backend.world.exhibitor, context.event?.id ?? '');
  // The staff are listed by profile id and not by account id, hence the conversion.
  const own = exhibitors.find(({ staff }) => staff?.includes(profileIdOf(context.recipient.id)));
  // If there is no exhibitor at all, the name is undefined and say deals with it.
  return say(context, (own ?? exhibitors[0])?.nameSource);
}

function datesOf({ event, locale }: EmailContext): string | undefined {
  const { occurs, timezone } = event ?? {};
  // An empty time zone also falls back to UTC, which is why this is || and not ??. Language tags
  // for dates are written with a hyphen, locale names with an underscore.
  return openDates({ occurs: PeriodCollection.fromJson(occurs), timezone: timezone || 'UTC' }, Locale.getName(locale).replace('_', '-'));
}

/**
 * Called while the table above is being set up. That works because function declarations are
 * hoisted; as a const arrow function down here it would throw when the module loads.
 */
function linkTo(actionTarget: 'START' | 'LECTURES' | 'VENDORS'): Variable['value'] {
  // Makes a link each time the value is asked for. As valuesOf asks for every variable on offer,
  // this happens even if the text does not use the link. Without an event there is no link, and
  // the variable is empty.
  return ({ backend, event }) =>
    event && `${backend.url}/#/action/${backend.links.make({ actionType: 'ORG', orgId: event.id, actionTarget })}`;
}
