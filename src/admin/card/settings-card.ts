import type { Type } from '@angular/core';
import { type FormControl, type ValidatorFn, Validators } from '@angular/forms';
import { emailValidator } from '@core/forms/email-address';
import type { Field, FormValues, RecordForm } from '@core/forms/record-form';
import type { Mutation } from '@core/store/mutation';
import type { EntityModel } from '@core/store/model';
import type { Period } from '@core/time/period.api';
import { isHexColor } from '@core/values/colors';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import type { HelpCard } from '@ui-kit/help/help-card-texts';
import type { OrgAdminHelpBox } from '@ui-kit/help/help-box.api';
import type { OrgAdminActionTarget } from '@ui-kit/help/org-admin-action-target.api';
import { notWhole } from '@ui-kit/material/readable-number.directive';
import type { Observable } from 'rxjs';
import type { EventSource } from '../frame/console-page';

/** How a field is drawn. OWN: by a template of the card's component, `<ng-template mvCardField="name" let-control>`. */
type FieldLook =
  | { readonly kind: 'SWITCH' | 'TEXT_AREA' | 'COLOR' | 'NUMBER' | 'TRANSLATED' | 'PERIOD' | 'OWN' }
  | { readonly kind: 'TEXT'; readonly type: 'text' | 'email' }
  | { readonly kind: 'TRANSLATED_AREA'; readonly isMarkdown: boolean }
  | { readonly kind: 'CHOICE'; readonly choices: Choices<unknown, never> }
  | { readonly kind: 'OPTIONS'; readonly choices: Choices<string, never>; readonly isSingle: boolean | ((from: never) => boolean) };

export interface Choice<V> {
  readonly value: V;
  readonly label: string;
  /** It is offered only with these values in the form. */
  readonly isShown?: (values: FormValues) => boolean;
}

/** A function returns those that the event or another record has. */
export type Choices<V, S> = readonly Choice<V>[] | ((from: S) => readonly Choice<V>[]);

export interface HelpText {
  readonly title: string;
  readonly hint: string;
}

interface FieldOptions<V, S> {
  readonly label: string;
  /** A sentence below the label. A function may return different ones for different values in the form, and '' for none. */
  readonly hint?: string | ((values: FormValues, from: S) => string);
  /** The field begins a group under this heading. */
  readonly heading?: string;
  /** Beside the fields of a long form, where the heading alone stands in its navigation. */
  readonly longHeading?: string;
  /** The field belongs to the one before it, and stands at its right where there is space, as the tab's name beside its switch. */
  readonly isBeside?: boolean;
  readonly maxlength?: number;
  readonly required?: boolean;
  /** Somebody else can propose another value, which waits for a decision. For a form with `FormVersions`. */
  readonly hasVersions?: boolean;
  /** What people have entered there, by names or ids, if the value also has something else, such as limits. */
  readonly content?: (value: V) => unknown;
  /** The field shows what is stored, and cannot be changed. The hint says why. */
  readonly isReadOnly?: boolean;
  /**
   * Stands in place of a field that has nothing to choose from, and leads by `mvPageLink` to the page where that can be changed. Without it, such
   * a field does not show.
   */
  readonly ifEmpty?: Type<unknown>;
  readonly help?: HelpCard;
  /** Below the field, or above it if it begins a group. */
  readonly helpBox?: OrgAdminHelpBox;
  /** In place of the help box of a group, where help boxes are off. */
  readonly helpBlock?: HelpText;
  /** Links into the console can scroll to this field. */
  readonly anchor?: OrgAdminActionTarget;
}

/** One setting: what it shows of the event, what an update sends when it has changed, and how it is drawn. */
export interface CardField<V = unknown, S = EventSource, C = OrganizationFields> extends Field<V, S, C>, FieldOptions<V, S> {
  readonly look: FieldLook;
}

/** The fields of a form, by their names, in the order of the screen. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- fields with values of any type
export type CardFields<S = EventSource, C = OrganizationFields> = Readonly<Record<string, CardField<any, S, C>>>;

/* eslint-disable @typescript-eslint/no-explicit-any -- whoever draws a form need not know its record */
export type DrawnForm = Pick<CardForm<any, any>, 'fields' | 'source' | 'stored' | 'values' | 'edits'> & {
  readonly group: { readonly controls: Readonly<Record<string, FormControl<any>>> };
};
/* eslint-enable @typescript-eslint/no-explicit-any */

/** The form of a settings card, or of a record in a dialog. */
export type CardForm<S = EventSource, C = OrganizationFields> = RecordForm<S, C, CardFields<S, C>>;

/** Where the values of a card come from. */
export interface CardSource<S> {
  /** Emits a placeholder or an incomplete list if they could not be read. */
  readonly stored: Observable<S | EntityModel | undefined>;
  /** Reads them again after a failure. */
  readonly retry: () => void;
  /** For what others change without a message: it is read anew before it shows. Emits once that has ended. */
  readonly readAnew?: () => Observable<unknown>;
}

/** What is about to be saved. */
export interface CardChange<S = EventSource> {
  readonly from: S;
  /** What was in the form before. */
  readonly stored: FormValues;
  readonly values: FormValues;
  readonly isChanged: (name: string) => boolean;
  /** Whether this switch was on, and goes off. */
  readonly isOff: (name: string) => boolean;
  /** What the form calls the field. */
  readonly labelOf: (name: string) => string;
}

/**
 * A card of settings that are saved together. A page of the console shows it: `<mv-settings-card [card]="postsCard" />`. What the event does not
 * have yet is a new line in `readOrganization`, from which its types follow. The functions below make the fields, and `labelListField` one for a
 * list whose entries have names. A card of agencies is an `agencyCard`.
 *
 *     export const postsCard = settingsCard({
 *       title: $localize`:@@posts:Posts`,
 *       fields: {
 *         isEnabled: toggle({ label: …, read: (event) => event.posts.isEnabled, send: (isEnabled) => ({ posts: { isEnabled } }) }),
 *       },
 *     });
 */
export interface SettingsCard<S = EventSource, C = OrganizationFields> {
  readonly title: string;
  readonly help?: HelpCard;
  readonly helpBox?: OrgAdminHelpBox;
  readonly fields: CardFields<S, C>;
  /** What the fields read, if not the event. The outer function may `inject`. */
  readonly source?: () => (orgId: string) => CardSource<S>;
  /**
   * What others lose by a change: how many it concerns, and what becomes of them. Whoever saves reads these sentences first; without any, nothing is
   * asked. `lossOf` makes them. The outer function may `inject`.
   */
  readonly losses?: () => (change: CardChange<S>) => readonly (string | Promise<string>)[];
  /** How the changes are saved, if not by an update of the event. The outer function may `inject`. */
  readonly save?: () => (orgId: string, changes: C, values: FormValues) => Observable<Mutation>;
}

/** For settings that are not the event's, name the types: `settingsCard<Source, Changes>({ … })`. */
export function settingsCard<S = EventSource, C = OrganizationFields>(card: SettingsCard<NoInfer<S>, NoInfer<C>>): SettingsCard<S, C> {
  return card;
}

type Declared<V, S, C> = Field<V, S, C> & FieldOptions<V, S>;

function field<V, S, C>(look: FieldLook, { validators = [], ...declared }: Declared<V, S, C>): CardField<V, S, C> {
  const checks = [...(declared.required ? [Validators.required, isFilled] : []), ...validators];
  return { ...declared, look, isCode: !look.kind.startsWith('TEXT'), validators: declared.isReadOnly ? [] : checks };
}

/** Blanks are no text. */
const isFilled: ValidatorFn = ({ value }) => {
  const isBlank = value instanceof TranslatedText ? value.trim().isEmpty() : typeof value === 'string' && !value.trim();
  return isBlank ? { required: true } : null;
};

const isWhole: ValidatorFn = ({ value }) => (value === null || Number.isSafeInteger(value) ? null : notWhole);

export function toggle<S = EventSource, C = OrganizationFields>(declared: Declared<boolean, S, C>): CardField<boolean, S, C> {
  return field({ kind: 'SWITCH' }, declared);
}

export function textField<S = EventSource, C = OrganizationFields>({
  isLong = false,
  ...declared
}: Declared<string, S, C> & { readonly isLong?: boolean }): CardField<string, S, C> {
  if (isLong) return field({ kind: 'TEXT_AREA' }, declared);
  return field({ kind: 'TEXT', type: 'text' }, { ...declared, send: (text, ...form) => declared.send(text.trim(), ...form) });
}

export function emailField<S = EventSource, C = OrganizationFields>({
  validators = [],
  ...declared
}: Declared<string, S, C>): CardField<string, S, C> {
  return field({ kind: 'TEXT', type: 'email' }, { ...declared, validators: [emailValidator, ...validators] });
}

/** A colour, such as "#0b6e75". Without other `validators` it has to be written in this way. */
export function colorField<S = EventSource, C = OrganizationFields>(declared: Declared<string, S, C>): CardField<string, S, C> {
  return field({ kind: 'COLOR' }, { validators: [({ value }) => (isHexColor(value ?? '') ? null : { color: true })], ...declared });
}

/** A whole number, or null where it is not required. */
export function numberField<V extends number | null, S = EventSource, C = OrganizationFields>({
  min = 0,
  validators = [],
  ...declared
}: Declared<V, S, C> & { readonly min?: number }): CardField<V, S, C> {
  return field({ kind: 'NUMBER' }, { ...declared, validators: [Validators.min(min), isWhole, ...validators] });
}

/** A start and an end, by the event's clock. */
export function periodField<S = EventSource, C = OrganizationFields>(declared: Declared<Period, S, C>): CardField<Period, S, C> {
  return field({ kind: 'PERIOD' }, declared);
}

/** A text in the languages of the event. */
export function translatedField<S = EventSource, C = OrganizationFields>({
  isLong,
  isMarkdown = false,
  send,
  ...declared
}: Omit<Declared<TranslatedText, S, C>, 'send'> & {
  readonly isLong?: boolean;
  /** A long text gets a toolbar to format it. */
  readonly isMarkdown?: boolean;
  readonly send: (text: TranslatedTextJson, values: FormValues, from: S) => C;
}): CardField<TranslatedText, S, C> {
  const look = isLong ? ({ kind: 'TRANSLATED_AREA', isMarkdown } as const) : ({ kind: 'TRANSLATED' } as const);
  return field(look, { ...declared, send: (text, values, _, from) => send((isLong ? text : text.trim()).toJson(), values, from) });
}

export function choice<V, S = EventSource, C = OrganizationFields>({
  choices,
  ...declared
}: Declared<V, S, C> & { readonly choices: Choices<V, S> }): CardField<V, S, C> {
  return field({ kind: 'CHOICE', choices }, declared);
}

/** Some of several choices, or at most one. */
export function optionsField<S = EventSource, C = OrganizationFields>({
  choices,
  isSingle = false,
  ...declared
}: Declared<ReadonlySet<string>, S, C> & { readonly choices: Choices<string, S>; readonly isSingle?: boolean | ((from: S) => boolean) }) {
  return field({ kind: 'OPTIONS', choices, isSingle }, declared);
}

/**
 * A field that the card's component draws itself, in `<ng-template mvCardField="name" let-control>`. One template can draw several: the others
 * have none.
 */
export function ownField<V, S = EventSource, C = OrganizationFields>(declared: Declared<V, S, C>): CardField<V, S, C> {
  return field({ kind: 'OWN' }, declared);
}
