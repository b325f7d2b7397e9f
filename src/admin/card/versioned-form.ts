import type { AbstractControl, FormGroup } from '@angular/forms';
import { fill, withStored } from './stored-values';

/** OFFICIAL: what participants see. SUBMITTED: the same with what somebody has proposed, and no organiser has decided on. */
export type Version = 'official' | 'submitted';

/**
 * The form of a record that has two versions while an edit waits for approval. It keeps what was typed in each. Its further controls are for
 * what has no versions.
 */
export abstract class VersionedForm<V extends Readonly<Record<Version, object>>, C extends Record<keyof V, AbstractControl>> {
  protected constructor(
    readonly group: FormGroup<C>,
    private shown: V,
  ) {
    this.choose('official');
  }

  get value(): V {
    return this.group.getRawValue() as unknown as V;
  }

  /** The version that can be edited. An error in the other one, which nobody sees, does not count. */
  choose(version: Version): void {
    const { [version]: shown, [otherThan(version)]: hidden } = this.group.controls;
    // Whether something was typed in the form is not for these two to change.
    hidden.disable({ onlySelf: true });
    shown.enable({ onlySelf: true });
    this.group.updateValueAndValidity();
  }

  /** The other version has changes that are not saved with this one. */
  hasMoreThan(version: Version): boolean {
    return this.group.controls[otherThan(version)].dirty;
  }

  /** Takes over what is stored now. What the user has changed stays. */
  protected take(next: V): void {
    fill(this.group, withStored(this.value, this.shown, next));
    this.shown = next;
  }

  /** The version was saved, with all that has no versions. What was typed in the other one stays. */
  protected takeSaved(version: Version, next: V): void {
    const other = otherThan(version);
    this.shown = { ...this.value, [other]: this.shown[other] };
    this.take(next);
    for (const [name, saved] of Object.entries<AbstractControl>(this.group.controls)) if (name !== other) saved.markAsPristine();
  }
}

function otherThan(version: Version): Version {
  return version === 'official' ? 'submitted' : 'official';
}
