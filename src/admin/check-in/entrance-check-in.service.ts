import { inject, Injectable } from '@angular/core';
import { CheckInPopupService } from '@features/check-in/shared/check-in-popup.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type TicketCheckIn, TicketCheckInService } from '@repositories/ticket/ticket-check-in.service';
import { filter, firstValueFrom } from 'rxjs';
import { entranceResult } from './entrance-result';

/** Lets people into the event, and shows how it went. */
@Injectable({ providedIn: 'root' })
export class EntranceCheckInService {
  private readonly checkIns = inject(TicketCheckInService);
  private readonly events = inject(OrganizationService);
  private readonly popups = inject(CheckInPopupService);

  /** Resolves when the result is there. `chosenName` is that of a ticket chosen from a list. */
  async checkIn(data: TicketCheckIn, chosenName?: string) {
    const outcome = firstValueFrom(this.checkIns.checkIn(data).pipe(filter((it) => it.status !== 'LOADING')));
    const { orgId } = 'orgTicketId' in data ? data.orgTicketId : data;
    const event = firstValueFrom(this.events.organizationModel(orgId, false)); // the console has loaded it
    void this.popups.open(
      Promise.all([outcome, event]).then((it) => entranceResult(...it, chosenName)),
      chosenName,
    );
    return outcome;
  }
}
