import { computed, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { isLost } from '@core/forms/merge';
import { RecordForm, type ValuesOf } from '@core/forms/record-form';
import type { Outcome } from '@core/view-model/user-action';
import { finalize, identity, map, merge, type Observable, type ObservableInput } from 'rxjs';
import type { CardFields } from './settings-card';

/** What somebody has proposed, and nobody has decided on. */
export interface Proposal<S> {
  /** The record with it. */
  readonly record: S;
  readonly editor?: string;
  readonly time: Date;
}

/**
 * The form of a record of which somebody can propose another version. Each version has a `RecordForm`, which follows it and keeps what is typed
 * there; one of them shows. Fields without versions have the same control in both, whose parent is the form that shows.
 */
export class FormVersions<S, C, F extends CardFields<S, C> = CardFields<S, C>> {
  readonly official: RecordForm<S, C, F>;
  private readonly proposed: RecordForm<S, C, F>;
  private readonly shared: readonly AbstractControl[];
  private pending?: Proposal<S>;
  /** While the user edits it, it stays, even if somebody else decides on it. */
  readonly proposal = signal<Proposal<S> | undefined>(undefined);
  readonly showsProposal = signal(true);
  readonly isApproval = computed(() => !!this.proposal() && this.showsProposal());
  /** The one that shows. */
  readonly form = computed(() => (this.isApproval() ? this.proposed : this.official));
  readonly edits: Observable<ValuesOf<F>>;

  constructor(readonly fields: F & CardFields<S, C>) {
    this.official = new RecordForm<S, C, F>(fields);
    const shared = Object.entries(this.official.group.controls).filter(([name]) => !fields[name]!.hasVersions);
    this.shared = shared.map(([, control]) => control);
    this.proposed = new RecordForm<S, C, F>(fields, undefined, Object.fromEntries(shared));
    this.edits = merge(this.official.edits, this.proposed.edits).pipe(map(() => this.form().values));
    this.choose();
  }

  get group(): RecordForm<S, C, F>['group'] {
    return this.form().group;
  }

  /** Whether something is not saved yet, perhaps in the version that does not show. */
  get isDirty(): boolean {
    return [this.official, this.proposed].some(({ group }) => Object.values(group.controls).some((it) => it.dirty));
  }

  /** As of a `RecordForm`. */
  get isOvertaken(): boolean {
    return this.official.isOvertaken || this.proposed.isOvertaken;
  }

  follow(official: S, proposal?: Proposal<S>): void {
    this.pending = proposal;
    this.official.follow(official);
    this.proposed.follow(proposal?.record ?? official);
    this.choose();
  }

  /** At once: what is typed next belongs to the version that was chosen. */
  show(isProposal: boolean): void {
    this.showsProposal.set(isProposal);
    this.choose();
  }

  /** Makes the version that shows the official one. */
  save<T extends Outcome>(run: (changes: C, isApproval: boolean) => ObservableInput<T>): Observable<T> {
    const [form, isApproval] = [this.form(), this.isApproval()];
    return form.save((changes) => run(isApproval ? form.changes(this.official) : changes, isApproval)).pipe(finalize(() => this.choose()));
  }

  /** What the organiser reads before the official version loses something to the proposal that shows; empty if it loses nothing. */
  lossByApproval(): string {
    let heading = '';
    const labels = Object.entries(this.fields).flatMap(([name, field]) => {
      heading = field.heading ?? heading;
      return this.isApproval() && this.isLost(name) ? field.label || heading : [];
    });
    const names = [...new Set(labels)].join(', ');
    return names
      ? $localize`:@@org_admin.version.loss:The official version has something that this proposal lacks: ${names}:fields:. Approving the proposal removes it. To compare them first, cancel and choose “Official version”.`
      : '';
  }

  /** It may have been added since. What the user has removed from the proposal does not count. */
  private isLost(name: string): boolean {
    const { official, proposed } = this;
    const { hasVersions, content = identity } = this.fields[name]!;
    const [before, ...after] = [official.stored, proposed.stored, proposed.values].map((it) => content(it[name]));
    return !!hasVersions && proposed.group.controls[name]!.enabled && isLost(before, ...after);
  }

  /** Decides which version shows, and gives it the shared controls. */
  private choose(): void {
    const isTypedIn = ({ group }: typeof this.official) =>
      Object.values(group.controls).some((it) => it.dirty && !this.shared.includes(it));
    // A proposal that comes while the user types does not take the place of the text under their hands.
    if (this.pending && !this.proposal() && isTypedIn(this.official)) this.showsProposal.set(false);
    this.proposal.update((before) => this.pending ?? (isTypedIn(this.proposed) ? before : undefined));
    for (const control of this.shared) control.setParent(this.group);
    this.group.updateValueAndValidity();
  }
}
