import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { AccountService } from '@repositories/account/account.service';

/**
 * The addresses of the user's calendar, which other programs can subscribe to. Whoever has one can read the calendar. They reject with an
 * `Error` whose message can be shown to the user.
 */
@Injectable({ providedIn: 'root' })
export class ICalService {
  private readonly config = inject(ConfigService);
  private readonly accounts = inject(AccountService);

  getICalUrl(): Promise<string> {
    return this.addressOf('mivora.ics');
  }

  /** One session or meeting. */
  getICalEventUrl(eventId: string): Promise<string> {
    return this.addressOf(eventId);
  }

  private async addressOf(file: string): Promise<string> {
    const account = await this.accounts.known();
    if (!account?.calendarPass)
      throw new Error($localize`:@@file_transfer_lib.no_calendar:Calendar files are not available for your account.`);
    const server = this.config.backendServer || this.config.frontendServer || location.origin;
    return `${server}/ical/${account.accountId}/${account.calendarPass}/${file}`;
  }
}
