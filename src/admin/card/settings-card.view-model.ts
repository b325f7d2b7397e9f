/*
 * Keeps a settings form in step with a stored record and turns its state into a single view
 * signal. Stored values flow into the form as they arrive, while the view combines the state of
 * the save, the saved flag, the absence of data and the edits. Events come in through one method,
 * and a save passes through the form, which hands over the changes, and then, where the card
 * describes losses, through a question to the user. A card without a source of its own works on
 * the organization itself.
 */
import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type FormValues, RecordForm } from '@core/forms/record-form';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/mutation';
import { EntityModel } from '@core/store/model';
import { StatusArray } from '@core/store/status-array';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, defer, map, type Observable, of, scan, switchMap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { refusedForm } from './refused-change';
import type { CardForm, CardSource, SettingsCard } from './settings-card';

export interface SettingsCardView extends ActionState {
  /** Why there is nothing to edit. */
  readonly absence?: Absence;
  readonly isChanged: boolean;
  readonly isSaved: boolean;
  readonly canSave: boolean;
}

/**
 * Stands until each of the combined streams has emitted once.
 */
const loading: SettingsCardView = { absence: 'LOADING', inProgress: false, isChanged: false, isSaved: false, canSave: false };

export type SettingsCardEvent = { readonly type: 'CANCEL' } | { readonly type: 'SAVE' } | { readonly type: 'RETRY' };

/** A settings card of the event whose console is open. Needs an injection context. */
export class SettingsCardViewModel<S, C> {
  readonly form: CardForm<S, C>;
  readonly view;

  private readonly saving = new UserAction();
  /**
   * The form is looked up only when a refusal arrives, because field initializers run before the
   * constructor has assigned it.
   */
  private readonly refused = formRefusal((refusal) => refusedForm(this.form)(refusal));
  private readonly saved = new ViewState({ isSaved: false });
  private readonly save: (changes: C, values: FormValues) => Observable<Mutation>;
  private readonly retry: () => void;
  private readonly deletion = inject(DeletionService);
  private readonly losses;
  /** The last attempt after which nothing was left to save: why it has failed no longer matters. */
  private settled?: ActionState;

  /**
   * The functions of the card are called here, during construction, so they can use inject
   * themselves.
   */
  constructor({ fields, source, save, losses }: SettingsCard<S, C>) {
    const [orgId, organizations] = [adminOrgId(), inject(OrganizationService)];
    const {
      stored,
      retry,
      readAnew = () => of(true),
    }: CardSource<S> = source?.()(orgId) ?? {
      stored: organizations.organizationSource(orgId, true),
      retry: () => organizations.reload([orgId]),
    };
    this.retry = retry;
    const update = save?.() ?? ((id, changes) => organizations.update(id, changes as OrganizationFields));
    this.save = (changes, values) => update(orgId, changes, values);
    this.losses = losses?.();
    this.form = new RecordForm(fields);

    // Absences of LOADING, none, FAILED come out as LOADING, none, none. Later values still reach
    // the form, since it is filled before the scan.
    const absence = defer(readAnew).pipe(
      switchMap(() => stored),
      map((from) => {
        const absence = absenceIn(from);
        if (!absence) this.form.follow(from as S);
        return absence;
      }),
      scan((before, now) => before && now), // once the form is filled, it stays
    );
    this.view = toSignal(
      combineLatest([this.saving.state, this.saved, absence, this.form.edits]).pipe(
        map(([action, { isSaved }, absence]): SettingsCardView => {
          const { dirty: isChanged, valid } = this.form.group;
          // States are compared by identity. A failed save shows its error until the edits are
          // undone; typing again does not bring it back, as the action is still the same object.
          // The next attempt brings a new state, whose error shows again.
          if (!isChanged) this.settled = action;
          const error = action === this.settled ? undefined : action.error;
          return { ...action, error, absence, isSaved, isChanged, canSave: isChanged && valid };
        }),
      ),
      { initialValue: loading },
    );
  }

  handle(event: SettingsCardEvent): void {
    // Any event withdraws the saved mark, even a retry; only a save that gets done sets it again.
    this.saved.next({ isSaved: false });
    switch (event.type) {
      case 'RETRY':
        return this.retry();
      case 'CANCEL':
        this.saving.clearError();
        return this.form.reset();
      case 'SAVE':
        return this.saving.run(() => this.form.save((changes) => this.saveIfAgreed(changes)), {
          done: () => this.saved.next({ isSaved: true }),
          refused: this.refused,
        });
    }
  }

  /** Saves what the user was asked about. What they change during the question is still to be saved. */
  private saveIfAgreed(changes: C): Observable<Mutation> {
    // Read before the question is put, so that the save sends the values belonging to these
    // changes.
    const { values } = this.form;
    const save = () => this.save(changes, values);
    return this.losses
      ? this.deletion.saveIfAgreed(
          () => this.describeLosses(),
          save,
          () => this.form.isOvertaken,
        )
      : save();
  }

  /**
   * Called only where losses are set. The texts are awaited together, empty ones are dropped and
   * the rest are separated by a blank line: 'A', '' and 'B' become two paragraphs.
   */
  private async describeLosses(): Promise<string> {
    const { fields, group, source, stored, values } = this.form as CardForm;
    const isChanged = (name: string) => !!group.controls[name]?.dirty;
    // Counts only a changed field that was stored as exactly true and is now falsy.
    const isOff = (name: string) => isChanged(name) && stored[name] === true && !values[name];
    const labelOf = (name: string) => fields[name]?.label ?? '';
    const losses = await Promise.all(this.losses!({ from: source as S, stored, values, isChanged, isOff, labelOf }));
    return losses.filter((it) => it).join('\n\n');
  }

  /** Resolves to whether all that was typed is saved. */
  async saveAll(): Promise<boolean> {
    this.handle({ type: 'SAVE' });
    // The form is checked after the save has ended, because something typed in the meantime leaves
    // it dirty and makes the answer false.
    return (await this.saving.ended()) && !this.form.group.dirty;
  }
}

/**
 * A complete list counts as there even when it is empty, since the array object is truthy. A model
 * has to be normal, and anything else merely truthy.
 */
function absenceIn(stored: unknown): Absence | undefined {
  if (stored instanceof StatusArray && stored.status !== 'COMPLETE') return stored.isLoading ? 'LOADING' : 'FAILED';
  const isThere = stored instanceof EntityModel ? stored.isNormal() : stored;
  return isThere ? undefined : absenceOf(stored as EntityModel | undefined);
}
