import { inject, Injectable } from '@angular/core';
import { CheckInPopupService } from '@features/check-in/shared/check-in-popup.service';
import { endsOf } from '@features/check-in/shared/check-in-result';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type TicketCheckIn, TicketCheckInService } from '@repositories/ticket/ticket-check-in.service';
import { concatMap, firstValueFrom, map, shareReplay, take } from 'rxjs';
import { entranceResult } from './entrance-result';

/** Lets people into the event, and shows how it went. */
@Injectable({ providedIn: 'root' })
export class EntranceCheckInService {
  private readonly checkIns = inject(TicketCheckInService);
  private readonly events = inject(OrganizationService);
  private readonly popups = inject(CheckInPopupService);

  /** Resolves when the first result is there. `chosenName` is that of a ticket chosen from a list. */
  checkIn(data: TicketCheckIn, chosenName?: string) {
    const outcomes = endsOf(() => this.checkIns.checkIn(data)).pipe(shareReplay());
    const { orgId } = 'orgTicketId' in data ? data.orgTicketId : data;
    const event = this.events.organizationModel(orgId, false).pipe(take(1)); // the console has loaded it
    const results = outcomes.pipe(concatMap((outcome) => event.pipe(map((it) => entranceResult(outcome, it, chosenName)))));
    void this.popups.open(results, chosenName);
    return firstValueFrom(outcomes);
  }
}
