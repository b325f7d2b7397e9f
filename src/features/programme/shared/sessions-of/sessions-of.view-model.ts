/*
 * Turns an owner into the rows of their sessions. A change of owner drops the old stream and
 * starts with an empty view, so the former owner's sessions do not linger while the new ones load.
 * The list is then joined with the programme's data and shown only while access to the event is
 * open. Cards and retries go to shared services, whose effects are not awaited here.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { WidgetParams } from '@core/view-model/widget-params';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { LectureProgramDataService } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { map, type Observable, startWith, switchMap } from 'rxjs';
import type { ProgramItemEvent } from '../card/lecture-card-view';
import { ProgramItemActionService } from '../card/program-item-action.service';
import { type ProgramListRow, programListRows } from '../data/program-list-rows';

/**
 * Rows may be present although hasFailed is set, as both come from the same data.
 */
export interface SessionsOfView {
  readonly rows: readonly ProgramListRow[];
  readonly hasFailed: boolean;
}

/**
 * Stands both for loading and for no access; the component shows nothing for either.
 */
const none: SessionsOfView = { rows: [], hasFailed: false };

export type SessionsOfEvent = { readonly type: 'CARD'; readonly action: ProgramItemEvent } | { readonly type: 'RETRY' };

/**
 * Not provided in root: each component provides its own, so that two lists on one page keep
 * separate owners.
 */
@Injectable()
export class SessionsOfViewModel {
  private readonly lectures = inject(VisibleLectureListService);
  private readonly programs = inject(LectureProgramDataService);
  private readonly store = inject(EventLectureService);
  private readonly cards = inject(ProgramItemActionService);
  private readonly access = inject(OrgAccessPermissionsService);

  readonly params = new WidgetParams<{ readonly owner: OrgProfileId | OrgVendorId }>();
  readonly view: Observable<SessionsOfView> = this.params.select('owner').pipe(
    switchMap((owner) => {
      // The class of the id decides between the two lists, which is why OrgProfileId is imported
      // as a value and not just as a type.
      const sessions = owner instanceof OrgProfileId ? this.lectures.listSpeaker(owner) : this.lectures.listVendor(owner);
      return this.programs.programData(owner.orgId, sessions).pipe(
        map((data) => ({ rows: programListRows(data.program.array, data), hasFailed: data.program.status === 'ERROR' })),
        this.access.whileOpen(owner.orgId), // exhibitors see their own page before, and not the programme
        map((view) => view ?? none),
        startWith(none),
      );
    }),
  );

  handle(event: SessionsOfEvent): void {
    switch (event.type) {
      case 'CARD':
        return this.cards.handle(event.action);
      case 'RETRY':
        // Retries by event, not by owner, and takes the owner as it is at the time of the press.
        return this.store.retryList(this.params.value.owner.orgId);
    }
  }
}
