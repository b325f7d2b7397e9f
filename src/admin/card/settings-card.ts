import type { ValidatorFn } from '@angular/forms';
import type { Mutation } from '@core/store/entity-store';
import type { Period } from '@core/time/period.api';
import { isHexColor } from '@core/values/colors';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import type { HelpCard } from '@ui-kit/help/help-card-texts';
import type { OrgAdminHelpBox } from '@ui-kit/help/help-box.api';
import type { OrgAdminActionTarget } from '@ui-kit/help/org-admin-action-target.api';
import type { Observable } from 'rxjs';
import type { EventSource } from '../frame/console-page';

/** How a field is drawn. OWN: by a template of the card's component, `<ng-template mvCardField="name" let-control>`. */
type FieldLook =
  | { readonly kind: 'SWITCH' | 'TEXT' | 'COLOR' | 'TRANSLATED' | 'PERIOD' | 'OWN' }
  | { readonly kind: 'TRANSLATED_AREA'; readonly isMarkdown: boolean }
  | { readonly kind: 'NUMBER'; readonly min: number }
  | { readonly kind: 'CHOICE'; readonly choices: readonly Choice<unknown>[] };

/** What is in the form at present, by the names of the fields. */
export type CardValues = Readonly<Record<string, unknown>>;

export interface Choice<V> {
  readonly value: V;
  readonly label: string;
  /** It is offered only with these values in the form. */
  readonly isShown?: (values: CardValues) => boolean;
}

interface FieldOptions<V, S> {
  readonly label: string;
  /** A sentence below the label. A function may return different ones for different values in the form, and '' for none. */
  readonly hint?: string | ((values: CardValues) => string);
  /** The field begins a group under this heading. */
  readonly heading?: string;
  /** The field belongs to the one before it, and stands at its right where there is space, as the tab's name beside its switch. */
  readonly isBeside?: boolean;
  readonly maxlength?: number;
  readonly required?: boolean;
  /** The field shows what is stored, and cannot be changed. The hint says why. */
  readonly isReadOnly?: boolean;
  readonly validators?: readonly ValidatorFn[];
  readonly help?: HelpCard;
  readonly helpBox?: OrgAdminHelpBox;
  /** Links into the console can scroll to this field. */
  readonly anchor?: OrgAdminActionTarget;
  /** The field shows only with these values in the form. Its own value stays as it is. */
  readonly isShown?: (values: CardValues, from: S) => boolean;
  /** Whether two values are the same; by default identity. */
  readonly isSame?: (a: V, b: V) => boolean;
}

/** One setting: what it shows of the event, and what an update sends when it has changed. */
export interface CardField<V = unknown, S = EventSource, C = OrganizationFields> extends FieldOptions<V, S> {
  readonly look: FieldLook;
  readonly read: (from: S) => V;
  /** Nested settings are sent together with those of the other changed fields: `(on) => ({ posts: { isEnabled: on } })`. */
  readonly send: (value: V, values: CardValues, stored: V) => C;
}

/** The fields of a form, by their names, in the order of the screen. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- fields with values of any type
export type CardFields<S = EventSource, C = OrganizationFields> = Readonly<Record<string, CardField<any, S, C>>>;

/**
 * A card of settings that are saved together. `<mv-settings-card [card]="postsCard" />` shows it.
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
  readonly source?: () => (orgId: string) => Observable<S | undefined>;
  /** How the changes are saved, if not by an update of the event. The outer function may `inject`. */
  readonly save?: () => (orgId: string, changes: C, values: CardValues) => Observable<Mutation>;
}

/** For settings that are not the event's, name the types: `settingsCard<Source, Changes>({ … })`. */
export function settingsCard<S = EventSource, C = OrganizationFields>(card: SettingsCard<NoInfer<S>, NoInfer<C>>): SettingsCard<S, C> {
  return card;
}

type Declared<V, S, C> = FieldOptions<V, S> & Pick<CardField<V, S, C>, 'read' | 'send'>;

export function toggle<S = EventSource, C = OrganizationFields>(field: Declared<boolean, S, C>): CardField<boolean, S, C> {
  return { ...field, look: { kind: 'SWITCH' } };
}

export function textField<S = EventSource, C = OrganizationFields>(field: Declared<string, S, C>): CardField<string, S, C> {
  return { ...field, look: { kind: 'TEXT' } };
}

/** A colour, such as "#0b6e75". Without other `validators` it has to be written in this way. */
export function colorField<S = EventSource, C = OrganizationFields>(field: Declared<string, S, C>): CardField<string, S, C> {
  return { validators: [({ value }) => (isHexColor(value ?? '') ? null : { color: true })], ...field, look: { kind: 'COLOR' } };
}

/** A whole number, or null where it is not required. */
export function numberField<V extends number | null, S = EventSource, C = OrganizationFields>({
  min = 0,
  ...field
}: Declared<V, S, C> & { readonly min?: number }): CardField<V, S, C> {
  return { ...field, look: { kind: 'NUMBER', min } };
}

/** A start and an end, by the event's clock. */
export function periodField<S = EventSource, C = OrganizationFields>(field: Declared<Period, S, C>): CardField<Period, S, C> {
  return { isSame: (a, b) => a?.key === b?.key, ...field, look: { kind: 'PERIOD' } };
}

/** A text in the languages of the event. */
export function translatedField<S = EventSource, C = OrganizationFields>({
  isLong,
  isMarkdown = false,
  send,
  ...field
}: Omit<Declared<TranslatedText, S, C>, 'send'> & {
  readonly isLong?: boolean;
  /** A long text gets a toolbar to format it. */
  readonly isMarkdown?: boolean;
  readonly send: (text: TranslatedTextJson) => C;
}): CardField<TranslatedText, S, C> {
  return {
    isSame: (a, b) => a.equals(b),
    ...field,
    send: (text) => send(text.toJson()),
    look: isLong ? { kind: 'TRANSLATED_AREA', isMarkdown } : { kind: 'TRANSLATED' },
  };
}

export function choice<V, S = EventSource, C = OrganizationFields>(
  field: Declared<V, S, C> & { readonly choices: readonly Choice<V>[] },
): CardField<V, S, C> {
  return { ...field, look: { kind: 'CHOICE', choices: field.choices } };
}

/** A field that the card's component draws itself, in `<ng-template mvCardField="name" let-control>`. */
export function ownField<V, S = EventSource, C = OrganizationFields>(field: Declared<V, S, C>): CardField<V, S, C> {
  return { ...field, look: { kind: 'OWN' } };
}
