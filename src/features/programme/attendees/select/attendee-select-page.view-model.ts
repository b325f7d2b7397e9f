/*
 * Decides whether the user may stay on the selection page, and leads back to the session if not or
 * when the work is done. The choice comes from the route and stays fixed, while the permission
 * arrives later from the organization. Both the view and the early departure depend on that one
 * permission.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgEventId } from '@core/ids/org-ids';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { participantScreens } from '@navigation/screens/participant-lib-route.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { filter, map, type Observable, startWith, take } from 'rxjs';
import { type AttendeeChoice, attendeeChoiceTitle } from './attendee-choice';

export interface AttendeeSelectPageView {
  readonly header: MobileHeader;
  /** Absent until it is known that the user may choose. */
  readonly choice?: AttendeeChoice;
}

export interface AttendeeSelectPageEvent {
  readonly type: 'APPLIED';
}

@Injectable()
export class AttendeeSelectPageViewModel {
  private readonly program = inject(ProgramLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly device = inject(DeviceDetectService);
  private readonly params = injectScreen(participantScreens.attendeeSelect).params;
  /**
   * Any route text other than "local" means the virtual attendees.
   */
  private readonly choice: AttendeeChoice = {
    orgEventId: OrgEventId.make(this.params.orgId, this.params.eventId),
    isLocal: this.params.stringParam === 'local',
  };
  /**
   * Has three outcomes: true for an organiser on a phone, false for a desktop or a user who is no
   * organiser, and undefined on a phone while there is no organization.
   */
  private readonly mayStay = inject(OrganizationService)
    .organizationModel(this.params.orgId, true)
    .pipe(map((organization) => this.device.isPhone && organization?.iAmAdmin));

  /**
   * Starts with undefined, so that the header is there immediately, before the permission is
   * known.
   */
  readonly view: Observable<AttendeeSelectPageView> = this.mayStay.pipe(
    startWith(undefined),
    map((mayStay) => ({
      header: { title: attendeeChoiceTitle(this.choice), svgIcon: { name: 'kiv-contacts' }, showGoBackButton: true },
      choice: mayStay ? this.choice : undefined,
    })),
  );

  constructor() {
    // Compares with false strictly: undefined means not known yet, and leaving then would turn
    // organisers away too. One departure is enough, hence take(1).
    this.mayStay
      .pipe(
        filter((mayStay) => mayStay === false),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.leave());
  }

  handle({ type }: AttendeeSelectPageEvent): void {
    switch (type) {
      case 'APPLIED':
        return void this.leave();
    }
  }

  private leave(): Promise<void> {
    return this.history.finish(() => this.program.gotoDetail(this.choice.orgEventId));
  }
}
