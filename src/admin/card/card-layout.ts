import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { isSameArray } from '@core/values/same-array';
import type { OrgAdminHelpBox } from '@ui-kit/help/help-box.api';
import { map } from 'rxjs';
import type { DrawnForm, CardField, HelpText } from './settings-card';

/** The names of fields that stand side by side where there is space. */
export interface Line {
  readonly left: readonly string[];
  readonly right: readonly string[];
}

export interface FieldGroup {
  readonly heading?: string;
  readonly longHeading?: string;
  readonly helpBox?: OrgAdminHelpBox;
  readonly helpBlock?: HelpText;
  readonly lines: readonly Line[];
}

type Fields = Readonly<Record<string, Pick<CardField, 'heading' | 'longHeading' | 'helpBox' | 'helpBlock' | 'isBeside' | 'look'>>>;

/**
 * Arranges the fields of a card in groups. If fields belong to the ones before them, each pair is a line of its own. Otherwise the switches
 * stand at the left, and the other fields at the right. Where it is narrow, all stand in their order.
 */
export function layoutOf(fields: Fields, isNarrow = false): readonly FieldGroup[] {
  const groups: (Omit<FieldGroup, 'lines'> & { names: string[] })[] = [];
  for (const [name, { heading, longHeading, helpBox, helpBlock }] of Object.entries(fields)) {
    if (heading || !groups.length) groups.push({ heading, longHeading, helpBox: heading ? helpBox : undefined, helpBlock, names: [] });
    groups.at(-1)!.names.push(name);
  }
  return groups.map(({ names, ...group }) => ({
    ...group,
    lines: pairs(names, fields) ?? (isNarrow ? names.map((name) => ({ left: [name], right: [] })) : columns(names, fields)),
  }));
}

/** The groups that have a field at present, as the segments of a long form. Needs an injection context. */
export function segmentsOf(form: Pick<DrawnForm, 'fields' | 'group' | 'edits'>): Signal<readonly FieldGroup[]> {
  const isShown = (name: string) => !!form.group.controls[name]?.enabled;
  const segments = layoutOf(form.fields, true).filter(({ heading }) => heading);
  const shown = form.edits.pipe(
    map(() => segments.filter(({ lines }) => lines.some(({ left, right }) => [...left, ...right].some(isShown)))),
  );
  return toSignal(shown, { requireSync: true, equal: isSameArray });
}

function pairs(names: readonly string[], fields: Fields): readonly Line[] | undefined {
  if (!names.some((name) => fields[name]!.isBeside)) return undefined;
  const lines: { left: string[]; right: string[] }[] = [];
  for (const name of names) {
    if (fields[name]!.isBeside && lines.length) lines.at(-1)!.right.push(name);
    else lines.push({ left: [name], right: [] });
  }
  return lines;
}

function columns(names: readonly string[], fields: Fields): readonly Line[] {
  const isSwitch = (name: string) => fields[name]!.look.kind === 'SWITCH';
  return [{ left: names.filter(isSwitch), right: names.filter((name) => !isSwitch(name)) }];
}
