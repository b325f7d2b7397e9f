import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { eventDates } from '@repositories/organization/event-dates';
import { OrganizationService } from '@repositories/organization/organization.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { map, type Observable } from 'rxjs';

export interface OrganizationPrefsView {
  readonly networks: readonly OwnNetwork[];
  readonly isLoading: boolean;
  /** Some networks cannot be read. */
  readonly isIncomplete: boolean;
}

export interface OwnNetwork {
  readonly orgId: string;
  readonly name: string;
  readonly logo?: string;
  readonly dates?: string;
  /** Its organisers cannot leave it. */
  readonly isOrganiser: boolean;
}

export interface OrganizationPrefsEvent {
  readonly type: 'LEAVE';
  readonly network: OwnNetwork;
}

@Injectable()
export class OrganizationPrefsViewModel {
  private readonly filofax = inject(FilofaxService);
  private readonly profiles = inject(OrgProfileService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly locale = inject(LocaleService).acceptLanguage();

  readonly view: Observable<OrganizationPrefsView> = inject(OrganizationService)
    .allNormal(true)
    .pipe(
      map(({ array, isLoading, status }) => ({
        networks: array.map((event): OwnNetwork => {
          const { orgId, name, logo, iAmAdmin } = event;
          return { orgId, name, logo, dates: eventDates(event, this.locale), isOrganiser: iAmAdmin };
        }),
        isLoading,
        isIncomplete: status === 'ERROR',
      })),
    );

  handle(event: OrganizationPrefsEvent): void {
    switch (event.type) {
      case 'LEAVE':
        return this.askToLeave(event.network);
    }
  }

  private askToLeave({ orgId, name }: OwnNetwork): void {
    this.dialogs
      .open({
        title: $localize`:@@settings_lib.networks.leave.title:Leave ${name}:name:?`,
        text: $localize`:@@settings_lib.networks.leave.text:The others will no longer see you as a participant, and your seats in sessions go to others. Your chats stay.`,
        clickOutsideToClose: true,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: {
          label: $localize`:@@settings_lib.networks.leave:Leave`,
          kind: 'danger',
          run: () => this.profiles.leave(orgId),
          action: 'LEFT',
        },
      })
      .subscribe((result) => {
        if (result !== 'LEFT') return;
        this.filofax.reload();
        void this.toasts.simple($localize`:@@settings_lib.networks.left:You have left ${name}:name:`);
      });
  }
}
