import { FormControl, FormRecord, type ValidatorFn, Validators } from '@angular/forms';
import { type Observable, startWith, tap } from 'rxjs';
import type { CardField, CardFields, CardValues } from './settings-card';

/** The form of a settings card, or of a record in a dialog. It knows which fields differ from what is stored. */
export class CardForm<S, C> {
  readonly group = new FormRecord<FormControl<unknown>>({});
  private source?: S;
  /** What the event or the record has. */
  stored: CardValues = {};

  /** Emits at once, and after each change. */
  readonly edits: Observable<unknown> = this.group.events.pipe(
    startWith(undefined),
    tap(() => this.hideFields()),
  );

  constructor(
    readonly fields: CardFields<S, C>,
    source?: S,
  ) {
    for (const [name, field] of Object.entries(fields)) this.group.addControl(name, new FormControl<unknown>(null, validatorsOf(field)));
    if (source) this.follow(source);
  }

  get values(): CardValues {
    return this.group.getRawValue();
  }

  get isChanged(): boolean {
    return this.changedNames().length > 0;
  }

  /** What was typed is no value at all, such as half a date. */
  get isBroken(): boolean {
    return this.group.dirty && this.group.invalid;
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

  /** What an update sends: only what has changed, also within nested settings. */
  changes(): C {
    return this.sent(this.changedNames());
  }

  /** What creates a record: everything that shows. */
  all(): C {
    return this.sent(Object.keys(this.fields).filter((name) => this.group.controls[name]!.enabled));
  }

  private sent(names: readonly string[]): C {
    const { values, stored } = this;
    return names.map((name) => this.fields[name]!.send(values[name], values, stored[name])).reduce(merged, {} as C);
  }

  private changedNames(): readonly string[] {
    const { values } = this;
    return Object.entries(this.fields).flatMap(([name, { isSame = Object.is }]) =>
      this.group.controls[name]!.enabled && !isSame(values[name], this.stored[name]) ? name : [],
    );
  }

  /** Disables the fields that do not show with the present values, so that they are neither checked nor sent. */
  private hideFields(): void {
    const { source, values } = this;
    if (!source) return;
    for (const [name, { isShown }] of Object.entries(this.fields)) {
      const control = this.group.controls[name]!;
      const isEnabled = isShown?.(values, source) ?? true;
      if (isEnabled !== control.enabled) control[isEnabled ? 'enable' : 'disable']({ emitEvent: false });
    }
  }
}

function validatorsOf({ look, required, validators = [] }: Pick<CardField, 'look' | 'required' | 'validators'>): ValidatorFn[] {
  const isChecked = required && !look.kind.startsWith('TRANSLATED'); // these check it themselves
  const whole = look.kind === 'NUMBER' ? [Validators.min(look.min), Validators.pattern(/^-?\d+$/)] : [];
  return [...(isChecked ? [Validators.required] : []), ...whole, ...validators];
}

function merged<T>(a: T, b: T): T {
  if (!isSection(a) || !isSection(b)) return b;
  const inner = Object.entries(b).map(([key, value]) => [key, merged(a[key], value)]);
  return { ...a, ...Object.fromEntries(inner) };
}

function isSection(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
