import type { AbstractControl } from '@angular/forms';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import type { EventSource } from '../frame/console-page';
import { type CardChange, ownField } from './settings-card';

/** Something that organisers name and put in order, such as a category of exhibitors. Records refer to it by its tag. */
export interface LabelEntry {
  readonly tag: string;
  readonly label: TranslatedText;
  /** What the column with the check box says, if the list has one. */
  readonly isOn: boolean;
  /** The value of an `IconChoice`, if the list has icons. */
  readonly icon?: string;
}

/** An icon that entries can have. */
export interface IconChoice {
  readonly value: string;
  readonly label: string;
  /** Its name as an `svgIcon`. */
  readonly icon: string;
}

/** For a new entry. It begins with a letter, as JSON objects put keys of digits alone before all others. */
export const newTag = () => `t${crypto.randomUUID().slice(0, 7)}`;

export function labelEntries(
  tags: readonly string[],
  labels: ReadonlyMap<string, TranslatedText>,
  on: readonly string[] = [],
): readonly LabelEntry[] {
  return tags.map((tag) => ({ tag, label: labels.get(tag) ?? TranslatedText.makeEmpty(), isOn: on.includes(tag) }));
}

export const hasLabel = ({ label }: LabelEntry) => !label.trim().isEmpty();

/** The field of a settings card that `mv-label-list` edits. */
export function labelListField<S = EventSource, C = OrganizationFields>(field: {
  readonly label: string;
  readonly read: (from: S) => readonly LabelEntry[];
  readonly send: (entries: readonly LabelEntry[]) => C;
}) {
  return ownField<readonly LabelEntry[], S, C>({
    ...field,
    validators: [({ value }: AbstractControl<readonly LabelEntry[] | null>) => (value?.every(hasLabel) ? null : { labelMissing: true })],
  });
}

/** As an update sends them. */
export const tagsOf = (entries: readonly LabelEntry[]): readonly string[] => entries.map(({ tag }) => tag);
export const labelsOf = (entries: readonly LabelEntry[]): Readonly<Record<string, TranslatedTextJson>> =>
  Object.fromEntries(entries.map(({ tag, label }) => [tag, label.toJson()]));

/** The tags of the entries that a change of the field with this name deletes. */
export function deletedTags({ stored, values }: Pick<CardChange, 'stored' | 'values'>, name: string): readonly string[] {
  const [before, after] = [stored, values].map((it) => tagsOf(it[name] as readonly LabelEntry[]));
  return before!.filter((tag) => !after!.includes(tag));
}
