import { FormControl, FormRecord, Validators } from '@angular/forms';
import type { CardValues, SettingsCard } from './settings-card';

/** The form of a settings card. Knows which fields differ from what is stored. */
export class CardForm<S, C> {
  readonly group = new FormRecord<FormControl<unknown>>({});
  private source?: S;
  private stored: CardValues = {};

  constructor(private readonly fields: SettingsCard<S, C>['fields']) {
    for (const [name, { required, look, validators = [], asyncValidators = [] }] of Object.entries(fields)) {
      const isText = look.kind === 'TEXT' || look.kind === 'CHOICE';
      const all = required && isText ? [Validators.required, ...validators] : [...validators];
      this.group.addControl(name, new FormControl<unknown>(undefined, { validators: all, asyncValidators: [...asyncValidators] }));
    }
  }

  /** Shows what is stored now, except in the fields that the user has changed. */
  follow(source: S): void {
    const changed = new Set(this.source ? this.changedNames() : []);
    this.source = source;
    this.stored = Object.fromEntries(Object.entries(this.fields).map(([name, { read }]) => [name, read(source)]));
    for (const [name, control] of Object.entries(this.group.controls)) if (!changed.has(name)) control.reset(this.stored[name]);
    this.showFields();
  }

  /** Shows in all fields what is stored. */
  fill(): void {
    this.group.reset(this.stored);
    this.showFields();
  }

  get values(): CardValues {
    return this.group.getRawValue();
  }

  /** Hidden fields are disabled: they are neither checked nor sent. */
  showFields(): void {
    for (const [name, control] of Object.entries(this.group.controls)) {
      const isShown = this.isShown(name);
      if (isShown !== control.enabled) control[isShown ? 'enable' : 'disable']({ emitEvent: false });
    }
  }

  isShown(name: string): boolean {
    return !!this.source && (this.fields[name]?.isShown?.(this.values, this.source) ?? true);
  }

  hintOf(name: string): string {
    const { hint = '' } = this.fields[name]!;
    return typeof hint === 'string' ? hint : hint(this.values);
  }

  get isChanged(): boolean {
    return this.changedNames().length > 0;
  }

  /** What an update sends: only what has changed, also within nested settings. */
  changes(): C {
    const { values } = this;
    return this.changedNames()
      .map((name) => this.fields[name]!.send(values[name], values))
      .reduce(merged, {} as C);
  }

  private changedNames(): readonly string[] {
    const { values } = this;
    return Object.entries(this.fields).flatMap(([name, { isSame = Object.is }]) =>
      this.isShown(name) && !isSame(values[name], this.stored[name]) ? name : [],
    );
  }
}

function isNested(value: unknown): value is object {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

function merged<T>(a: T, b: T): T {
  if (!isNested(a) || !isNested(b)) return b;
  const inner = Object.entries(b).map(([key, value]) => [key, merged((a as CardValues)[key], value)]);
  return { ...a, ...Object.fromEntries(inner) };
}
