import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type FormValues, RecordForm } from '@core/forms/record-form';
import type { Mutation } from '@core/store/entity-store';
import { EntityModel } from '@core/store/model';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, filter, map, type Observable, tap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { refusedChange } from './refused-change';
import type { CardForm, SettingsCard } from './settings-card';

/** A settings card of the event whose console is open. Needs an injection context. */
export class SettingsCardViewModel<S, C> {
  readonly form: CardForm<S, C>;
  /** Undefined until the settings are there. */
  readonly view;

  private readonly saving = new UserAction();
  private readonly refused = formRefusal(refusedChange);
  private readonly saved = new ViewState({ isSaved: false });
  private readonly save: (changes: C, values: FormValues) => Observable<Mutation>;

  constructor({ fields, source, save }: SettingsCard<S, C>) {
    const [orgId, organizations] = [adminOrgId(), inject(OrganizationService)];
    const stored = source?.()(orgId) ?? (organizations.organizationSource(orgId, true) as Observable<unknown> as Observable<S | undefined>);
    const update = save?.() ?? ((id, changes) => organizations.update(id, changes as OrganizationFields));
    this.save = (changes, values) => update(orgId, changes, values);
    this.form = new RecordForm(fields);

    const filled = stored.pipe(
      filter((from) => !!from && !(from instanceof EntityModel && !from.isNormal())),
      tap((from) => this.form.follow(from!)),
    );
    this.view = toSignal(
      combineLatest([this.saving.state, this.saved, filled, this.form.edits]).pipe(
        map(([{ inProgress, error }, { isSaved }]) => {
          const { dirty: isChanged, valid } = this.form.group;
          return { inProgress, error, isSaved, isChanged, canSave: isChanged && valid };
        }),
      ),
    );
  }

  handle(event: { readonly type: 'CANCEL' | 'SAVE' }): void {
    this.saved.next({ isSaved: false });
    switch (event.type) {
      case 'CANCEL':
        this.saving.clearError();
        return this.form.reset();
      case 'SAVE': {
        const { values } = this.form;
        return this.saving.run(() => this.form.save((changes) => this.save(changes, values)), {
          done: () => this.saved.next({ isSaved: true }),
          refused: this.refused,
        });
      }
    }
  }
}
