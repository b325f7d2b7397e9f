import { FormControl, FormRecord, Validators } from '@angular/forms';
import type { CardValues, SettingsCard } from './settings-card';

/** The form of a settings card. It knows which fields differ from what is stored. */
export class CardForm<S, C> {
  readonly group = new FormRecord<FormControl<unknown>>({});
  private source?: S;
  private stored: CardValues = {};

  constructor(private readonly fields: SettingsCard<S, C>['fields']) {
    for (const [name, { required, look, validators = [], asyncValidators = [] }] of Object.entries(fields)) {
      const isChecked = required && (look.kind === 'TEXT' || look.kind === 'CHOICE'); // translated texts check this themselves
      const all = [...validators, ...(isChecked ? [Validators.required] : [])];
      this.group.addControl(name, new FormControl<unknown>(null, { validators: all, asyncValidators: [...asyncValidators] }));
    }
  }

  get values(): CardValues {
    return this.group.getRawValue();
  }

  get isChanged(): boolean {
    return this.changedNames().length > 0;
  }

  /** Takes over what is stored now. The fields that the user has changed keep their values. */
  follow(source: S): void {
    const changed = this.source ? this.changedNames() : [];
    this.source = source;
    this.stored = Object.fromEntries(Object.entries(this.fields).map(([name, { read }]) => [name, read(source)]));
    this.fill(Object.keys(this.fields).filter((name) => !changed.includes(name)));
  }

  /** Shows what is stored. */
  fill(names = Object.keys(this.fields)): void {
    for (const name of names) this.group.controls[name]!.reset(this.stored[name]);
    this.hideFields();
  }

  /** After a save. What the user has changed since then stays. */
  fillSaved(saved: CardValues): void {
    const { values } = this;
    this.fill(Object.keys(saved).filter((name) => saved[name] === values[name]));
  }

  /** Disables the fields that are not shown at present, so that they are neither checked nor sent. */
  hideFields(): void {
    const { source, values } = this;
    if (!source) return;
    for (const [name, { isShown }] of Object.entries(this.fields)) {
      const control = this.group.controls[name]!;
      const isEnabled = isShown?.(values, source) ?? true;
      if (isEnabled !== control.enabled) control[isEnabled ? 'enable' : 'disable']({ emitEvent: false });
    }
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
      this.group.controls[name]!.enabled && !isSame(values[name], this.stored[name]) ? name : [],
    );
  }
}

function merged<T>(a: T, b: T): T {
  if (!isSection(a) || !isSection(b)) return b;
  const inner = Object.entries(b).map(([key, value]) => [key, merged(a[key], value)]);
  return { ...a, ...Object.fromEntries(inner) };
}

function isSection(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
