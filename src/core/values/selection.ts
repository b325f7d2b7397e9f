import { FlagSet } from './flag-set';

/** Something to choose: `label` is shown, `value` is what it stands for. Options with equal keys are equal. */
export class KeyValueOption<V = string> {
  constructor(
    readonly key: string,
    readonly value: V,
    readonly label: string,
  ) {
    Object.freeze(this);
  }

  /** An option whose value is its key. */
  static make1(key: string, label: string): KeyValueOption {
    return new KeyValueOption(key, key, label);
  }

  static sortComparator(a: KeyValueOption<unknown>, b: KeyValueOption<unknown>): number {
    return a.label.localeCompare(b.label);
  }

  equals(other: KeyValueOption<unknown>): boolean {
    return this.key === other.key;
  }
}

abstract class OptionSelection<V> {
  constructor(readonly available: readonly KeyValueOption<V>[]) {}

  pick(key: string): KeyValueOption<V> {
    const option = this.available.find((available) => available.key === key);
    if (!option) throw new Error(`not a valid key: ${key}`);
    return option;
  }

  isAvailable(): boolean {
    return this.available.length > 0;
  }

  isMoreThanOne(): boolean {
    return this.available.length > 1;
  }
}

/** Any number of the available options, in the order in which they were chosen. Changes give a new selection. */
export class MultiSelection<V = string> extends OptionSelection<V> {
  constructor(
    available: readonly KeyValueOption<V>[],
    readonly selected: readonly KeyValueOption<V>[] = [],
  ) {
    super(available);
    Object.freeze(this);
  }

  with(option: KeyValueOption<V>): MultiSelection<V> {
    return this.contains(option) ? this : new MultiSelection(this.available, [...this.selected, option]);
  }

  withKey(key: string): MultiSelection<V> {
    return this.with(this.pick(key));
  }

  withKeys(keys: readonly string[]): MultiSelection<V> {
    return keys.reduce<MultiSelection<V>>((selection, key) => selection.withKey(key), this);
  }

  without(option: KeyValueOption<V>): MultiSelection<V> {
    if (!this.contains(option)) return this;
    return new MultiSelection(
      this.available,
      this.selected.filter((selected) => !selected.equals(option)),
    );
  }

  withoutKey(key: string): MultiSelection<V> {
    return this.without(this.pick(key));
  }

  withoutKeys(keys: readonly string[]): MultiSelection<V> {
    return keys.reduce<MultiSelection<V>>((selection, key) => selection.withoutKey(key), this);
  }

  toggled(option: KeyValueOption<V>, isOn = !this.contains(option)): MultiSelection<V> {
    return isOn ? this.with(option) : this.without(option);
  }

  indexOf(option: KeyValueOption<V>): number {
    return this.selected.findIndex((selected) => selected.equals(option));
  }

  contains(option: KeyValueOption<V>): boolean {
    return this.containsKey(option.key);
  }

  containsKey(key: string): boolean {
    return this.selected.some((selected) => selected.key === key);
  }

  isEmpty(): boolean {
    return this.selected.length === 0;
  }

  /** Whether the same options are chosen, in whatever order. */
  equals(other: MultiSelection<V>): boolean {
    return this.equalsKeys(other.selected.map(({ key }) => key));
  }

  equalsKeys(keys: readonly string[]): boolean {
    return FlagSet.fromArray(this.selected.map(({ key }) => key)).equals(FlagSet.fromArray(keys));
  }
}

/** One of the available options, or none. A mandatory selection cannot be cleared. */
export class SingleSelection<V = string> extends OptionSelection<V> {
  constructor(
    available: readonly KeyValueOption<V>[],
    readonly selected?: KeyValueOption<V>,
    readonly mandatory = false,
  ) {
    super(available);
    Object.freeze(this);
  }

  with(option: KeyValueOption<V>): SingleSelection<V> {
    return this.isSelected(option) ? this : new SingleSelection(this.available, option, this.mandatory);
  }

  without(option: KeyValueOption<V>): SingleSelection<V> {
    return this.mandatory || !this.isSelected(option) ? this : new SingleSelection(this.available);
  }

  /** Unlike in `MultiSelection`, passing `true` deselects the option. */
  toggled(option: KeyValueOption<V>, isOff = false): SingleSelection<V> {
    return isOff || this.isSelected(option) ? this.without(option) : this.with(option);
  }

  isSelected(option: KeyValueOption<V> | undefined): boolean {
    return this.selected?.key === option?.key;
  }

  equals(other: SingleSelection<V>): boolean {
    return this.isSelected(other.selected);
  }

  selectedValue(): V | undefined {
    return this.selected?.value;
  }
}
