/*
 * Builds the source of a calendar file and sends it one of two ways: through the shared
 * downloader, or, in the iOS app, to a browser tab that opens the address. Both public methods
 * give `open` a function, so the lookup starts only there and its rejection is caught on either
 * way.
 */
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { NativeInAppBrowserService } from '@core/phone-shell/native-in-app-browser.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { type DownloadSource, HttpFileDownloadService } from './http-file-download.service';
import { ICalService } from './i-cal.service';

/** Hands calendar files to the user's calendar program. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class ICalOpenService {
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly addresses = inject(ICalService);
  private readonly browser = inject(NativeInAppBrowserService);
  private readonly device = inject(DeviceDetectService);
  private readonly downloads = inject(HttpFileDownloadService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly locale = inject(LocaleService);

  /** One session or meeting. */
  openEvent(eventId: string): Promise<void> {
    // The address already contains the account's calendar pass. As the source has no token, the
    // downloader may offer a browser tab when the connection fails.
    return this.open(async () => ({ name: 'event.ics', url: await this.addresses.getICalEventUrl(eventId) }));
  }

  /** The whole programme of an event. The link is that of an invitation. */
  openOrg(orgId: string, hyperlink?: Pick<Hyperlink, 'token'>): Promise<void> {
    const path = `/api/v1/org/ical/${orgId}/${Locale.getName(this.locale.locale)}`;
    const url = this.absoluteUrl.uriFor(hyperlink ? `${path}?hyperlink=${hyperlink.token}` : path);
    // The session is read when the function runs. Without one the token is undefined, and the
    // downloader sends no `Authorization` header.
    return this.open(async () => ({ name: 'programme.ics', url, token: this.auth.getAuth()?.encoded }));
  }

  /** On iOS, only the browser hands calendar files to the calendar. */
  private async open(find: () => Promise<DownloadSource>): Promise<void> {
    // The downloader shows errors itself, so this branch needs no catch.
    if (!this.device.isIOSApp) {
      await this.downloads.httpGetDownload(find);
      return;
    }
    // `void` makes the handler return undefined, so after a failed lookup the user sees the popup
    // and the check below skips the tab.
    const source = await find().catch((error: Error) => void this.errors.showErrorPopup(error));
    if (source) await this.browser.openInBrowserTab(source.url);
  }
}
