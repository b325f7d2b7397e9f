import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EntityModel } from '@core/store/model';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, filter, map, type Observable, startWith, tap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { CardForm } from './card-form';
import { layoutOf } from './card-layout';
import type { SettingsCard } from './settings-card';

/** A settings card of the event whose console is open. Needs an injection context. */
export class SettingsCardViewModel<S, C> {
  readonly orgId = adminOrgId();
  readonly form: CardForm<S, C>;
  readonly groups;
  /** Undefined until the settings are there. */
  readonly view;

  private readonly saving = new UserAction();
  private readonly saved = new ViewState({ isSaved: false });
  private readonly save: NonNullable<ReturnType<NonNullable<SettingsCard<S, C>['save']>>>;

  constructor({ fields, source, save }: SettingsCard<S, C>) {
    const organizations = inject(OrganizationService);
    const event = organizations.organizationSource(this.orgId, true);
    const stored = source?.()(this.orgId) ?? (event as Observable<unknown> as Observable<S | undefined>);
    this.save = save?.() ?? ((orgId, changes) => organizations.update(orgId, changes as OrganizationFields));
    this.form = new CardForm(fields);
    this.groups = layoutOf(fields);

    const filled = stored.pipe(
      filter((from) => !!from && !(from instanceof EntityModel && !from.isNormal())),
      tap((from) => this.form.follow(from!)),
    );
    const edited = this.form.group.events.pipe(
      startWith(undefined),
      tap(() => this.form.hideFields()),
    );
    this.view = toSignal(
      combineLatest([event, this.saving.state, this.saved, filled, edited]).pipe(
        map(([now, { inProgress, error }, { isSaved }]) => {
          const { isChanged, group } = this.form;
          const isBroken = group.dirty && group.invalid; // what was typed may be no value at all, such as half a date
          return {
            locales: now?.locales ?? [],
            inProgress,
            error,
            isChanged: isChanged || isBroken,
            isSaved,
            canSave: isChanged && group.valid,
          };
        }),
      ),
    );
  }

  handle(event: { readonly type: 'CANCEL' | 'SAVE' }): void {
    this.saved.next({ isSaved: false });
    switch (event.type) {
      case 'CANCEL':
        this.saving.clearError();
        return this.form.fill();
      case 'SAVE': {
        const { values } = this.form;
        return this.saving.run(() => this.save(this.orgId, this.form.changes(), values), {
          done: () => {
            this.form.fillSaved(values);
            this.saved.next({ isSaved: true });
          },
        });
      }
    }
  }
}
