import { inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { Mutation } from '@core/store/entity-store';
import { EntityModel } from '@core/store/model';
import { UserAction } from '@core/view-model/user-action';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, filter, map, type Observable, startWith, Subject, tap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { CardForm } from './card-form';
import type { CardValues, SettingsCard } from './settings-card';

/** What a settings card shows. Needs an injection context. */
export class SettingsCardViewModel<S, C> {
  readonly orgId = adminOrgId();
  readonly form: CardForm<S, C>;
  /** The names of the fields: at the left, and at the right. */
  readonly switches: readonly string[];
  readonly fields: readonly string[];

  private readonly organizations = inject(OrganizationService);
  private readonly saving = new UserAction();
  private readonly isSaved = new Subject<boolean>();
  private readonly save: (orgId: string, changes: C, values: CardValues) => Observable<Mutation>;

  /** Undefined until the settings have been loaded. */
  readonly view;

  constructor(card: SettingsCard<S, C>) {
    this.form = new CardForm(card.fields);
    const names = Object.keys(card.fields);
    this.switches = names.filter((name) => card.fields[name]!.look.kind === 'SWITCH');
    this.fields = names.filter((name) => !this.switches.includes(name));
    const event = this.organizations.organizationSource(this.orgId, true).pipe(filter((it) => !!it?.isNormal()));
    const source = card.source?.()(this.orgId) ?? (event as Observable<unknown> as Observable<S>);
    this.save = card.save?.() ?? ((orgId, changes) => this.organizations.update(orgId, changes as OrganizationFields));

    const filled = source.pipe(
      filter((from): from is S & {} => !!from && !(from instanceof EntityModel && !from.isNormal())),
      tap((from) => this.form.follow(from)),
    );
    const edited = this.form.group.events.pipe(
      startWith(undefined),
      tap(() => this.form.showFields()),
    );
    this.view = toSignal(
      combineLatest([event, this.saving.state, this.isSaved.pipe(startWith(false)), filled, edited]).pipe(
        map(([event, { inProgress, error }, isSaved]) => {
          const { isChanged, group } = this.form;
          return {
            locales: event?.locales ?? [],
            inProgress,
            error,
            isChanged,
            isSaved: isSaved && !isChanged,
            canCancel: !inProgress && (isChanged || (group.dirty && group.invalid)),
            canSave: !inProgress && isChanged && group.valid,
          };
        }),
        takeUntilDestroyed(),
      ),
    );
  }

  cancel(): void {
    this.saving.clearError();
    this.form.fill();
  }

  submit(): void {
    this.isSaved.next(false);
    this.saving.run(() => this.save(this.orgId, this.form.changes(), this.form.values), {
      done: () => {
        this.form.fill();
        this.isSaved.next(true);
      },
    });
  }
}
