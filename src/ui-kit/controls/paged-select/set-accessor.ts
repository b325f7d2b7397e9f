import { Directive, signal } from '@angular/core';
import { ValueAccessor } from '../value-accessor';

/** The base class of form controls whose value is a set of ids, chosen in a `mv-paged-select`. */
@Directive()
export abstract class SetAccessor<Id> extends ValueAccessor<ReadonlySet<Id>> {
  protected readonly chosen = signal<readonly Id[]>([]);

  writeValue(ids: ReadonlySet<Id> | null): void {
    this.chosen.set([...(ids ?? [])]);
  }

  protected add(id: Id): void {
    this.replace([...this.chosen(), id]);
  }

  protected remove(id: Id): void {
    this.replace(this.chosen().filter((it) => it !== id));
  }

  protected replace(ids: readonly Id[]): void {
    this.chosen.set(ids);
    this.onChange?.(new Set(ids));
  }
}
