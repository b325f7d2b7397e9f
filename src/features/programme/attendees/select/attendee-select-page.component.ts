import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgEventId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';
import { MobileFacade } from '@navigation/mobile/mobile.facade';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { UIRouterGlobals } from '@uirouter/angular';
import { filter, map, merge, take } from 'rxjs';
import { AttendeeSelectComponent } from './attendee-select.component';
import { ATTENDEE_CHOICE, type AttendeeChoice, AttendeeSelectViewModel } from './attendee-select.view-model';

function choiceOfAddress(): AttendeeChoice {
  const { orgId, eventId, stringParam } = inject(UIRouterGlobals).params;
  return { orgEventId: OrgEventId.make(orgId, eventId), isLocal: stringParam === 'local' };
}

/** The choice on a phone. It leads back to the session when it is done, and at once on desktops and for all but organisers. */
@Component({
  selector: 'kiv-lecture-participant-lib-attendee-select-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AttendeeSelectComponent],
  providers: [AttendeeSelectViewModel, { provide: ATTENDEE_CHOICE, useFactory: choiceOfAddress }],
  template: `
    @if (isShown()) {
      <kiv-lecture-participant-lib-attendee-select />
    }
  `,
  styles: `
    :host {
      display: flex;
      box-sizing: border-box;
      height: 100%;
      padding-top: var(--mv-2);
      background: var(--mv-sheet);
    }
  `,
})
export class AttendeeSelectPageComponent {
  private readonly orgEventId = inject(ATTENDEE_CHOICE).orgEventId;
  private readonly program = inject(ProgramLibRouteService);
  private readonly history = inject(HistoryService);
  private readonly device = inject(DeviceDetectService);
  private readonly mayStay = inject(OrganizationService)
    .organizationModel(this.orgEventId.orgId, true)
    .pipe(map((organization) => this.device.isPhone && organization?.iAmAdmin));

  protected readonly isShown = toSignal(this.mayStay);

  constructor() {
    const { title, applied } = inject(AttendeeSelectViewModel);
    inject(MobileFacade).setLayout({ title, showGoBackButton: true, showUserProfileButton: false });
    merge(applied, this.mayStay.pipe(filter((it) => it === false)))
      .pipe(take(1), takeUntilDestroyed())
      .subscribe(() => void this.leave());
  }

  private async leave(): Promise<void> {
    const page = this.history.current();
    await this.program.returnToDetail(this.orgEventId);
    // For who began here, not at the session.
    if (this.history.parent() === page) this.history.popParent();
  }
}
