/*
 * Lets people in by the codes that the scanner reads, at the event's entrance or, if the screen
 * has an event id, at the door of a session. handle() passes actions to the scanner's view model
 * together with callbacks, and `open` brings a code back to checkIn(). That asks the service for
 * the place and returns the scanner to scanning. At a session `isDeciding` holds back further
 * scans while one person is dealt with; the entrance does without.
 */
import { inject, Injectable } from '@angular/core';
import { OrgEventId } from '@core/ids/org-ids';
import { SECOND } from '@core/time/time-units';
import { AttendeeCheckInService } from '@features/check-in/shared/attendee-check-in.service';
import { CheckInPopupService } from '@features/check-in/shared/check-in-popup.service';
import { invalidTicket } from '@features/check-in/shared/check-in-result';
import {
  type QrCodeScannerEvent,
  type QrCodeScannerState,
  type QrCodeScannerView,
  QrCodeScannerViewModel,
} from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { TicketScanLibRouteService } from '@navigation/screens/ticket-scan-lib-route.service';
import { EventState } from '@repositories/event/event-readers';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { combineLatest, map, type Observable, of, startWith } from 'rxjs';
import { EntranceCheckInService } from '../entrance-check-in.service';

export interface CheckInScanView {
  /** Undefined while the user is asked for access to the camera. */
  readonly scanner?: QrCodeScannerView;
  /** Where people are let in, if it is not the event itself. */
  readonly session?: { readonly name: string; readonly isCancelled: boolean };
  /** People can be looked up instead. */
  readonly hasList: boolean;
}

export type CheckInScanEvent = { readonly type: 'SCANNER'; readonly action: QrCodeScannerEvent } | { readonly type: 'OPEN_LIST' };

/** Scans tickets at the entrance of the event, or at the door of a session. */
@Injectable()
export class CheckInScanViewModel {
  private readonly scanner = inject(QrCodeScannerViewModel);
  private readonly entrance = inject(EntranceCheckInService);
  private readonly attendees = inject(AttendeeCheckInService);
  private readonly popups = inject(CheckInPopupService);
  private readonly history = inject(HistoryRouteService);
  private readonly console = inject(OrgAdminMenuLibRouteService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly routes = inject(TicketScanLibRouteService);

  private readonly screen = injectScreen();
  private readonly orgId = this.screen.params.orgId ?? '';
  /**
   * Its presence tells the two places apart: it decides on the service, the session's name, the
   * button to the list and the way back.
   */
  private readonly orgEventId = this.screen.params.eventId ? OrgEventId.make(this.orgId, this.screen.params.eventId) : undefined;

  /** At the door of a session, somebody is being let in, or the organiser decides about them, or has just done so and may press again. */
  private isDeciding = false;

  readonly title = this.screen.title;
  /**
   * Nothing is emitted until each source has a value. Hence the scanner starts with undefined, and
   * the entrance has a source that gives undefined for the session.
   */
  readonly view: Observable<CheckInScanView> = combineLatest({
    scanner: this.scanner.view.pipe(startWith(undefined)),
    session: this.orgEventId ? inject(EventLectureService).lectureModel(this.orgEventId, true) : of(undefined),
  }).pipe(
    map(({ scanner, session }) => ({
      scanner,
      session: session && { name: session.name, isCancelled: session.eventState === EventState.CANCELED },
      hasList: !this.orgEventId,
    })),
  );

  handle(event: CheckInScanEvent): void {
    switch (event.type) {
      case 'OPEN_LIST':
        return void this.routes.gotoList(this.orgId);
      case 'SCANNER':
        // Dropped before the scanner's view model hears of it, so the code is not taken for a
        // duplicate later. Other actions, such as going back, still get through.
        if (event.action.type === 'SCAN' && this.isDeciding) return; // the next one waits: the answer would count for them
        return this.scanner.handle(event.action, {
          target: 'TICKET',
          duplicateTimeout: 5 * SECOND,
          open: (code) => this.checkIn(code),
          // A code refused by the scanner itself only opens the popup; no check-in is sent.
          refuse: (reason) => void this.popups.open(invalidTicket(reason)),
          back: () => void this.history.back(() => this.gotoOrigin()),
        });
    }
  }

  private async checkIn(code: string): Promise<QrCodeScannerState> {
    const isIn = this.orgEventId
      ? await this.letIntoSession(this.orgEventId, code)
      : (await this.entrance.checkIn({ orgId: this.orgId, code })).status === 'SUCCESS';
    // Scanning goes on whatever the outcome. Only a code that let nobody in can be tried again,
    // and the state which that second try returns is not used.
    return { status: 'SCANNING', refuseAgain: isIn ? undefined : () => void this.checkIn(code) };
  }

  private async letIntoSession(orgEventId: OrgEventId, code: string): Promise<boolean> {
    // Set before the request, so that a scan which arrives during it is held back as well.
    this.isDeciding = true;
    const deciding = this.attendees.checkIn({ orgEventId, code });
    // Runs after a failure too, or else the door would take no more scans. An answer given at
    // second 3 frees the scanner at second 4, while the result itself does not wait for the timer.
    const { tone } = await deciding.finally(() => setTimeout(() => (this.isDeciding = false), SECOND));
    // A warning does not count as let in here, whereas at the entrance a re-entry does, as its
    // status is SUCCESS.
    return tone === 'success';
  }

  private gotoOrigin(): Promise<void> {
    return this.orgEventId ? this.program.gotoDetail(this.orgEventId) : this.console.gotoAdmin(this.orgId, 'MOBILE_ORG_ADMIN_MENU');
  }
}
