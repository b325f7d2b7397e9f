/*
 * Turns a scanned code into a navigation. The shared scanner view model owns the state and handles
 * the events; this class adds what to do with a code and how to leave. A code that carries a link,
 * or is a URL of the app, is opened as a hyperlink, and other text goes to the ticket search.
 */
import { inject, Injectable } from '@angular/core';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { untilDoubt } from '@core/requests/doubts';
import {
  type QrCodeScannerEvent,
  type QrCodeScannerState,
  QrCodeScannerViewModel,
} from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import { LoginBackRouteService } from '@navigation/signin/login-back-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { lastValueFrom } from 'rxjs';

/** Takes somebody who has an invitation, a ticket or a join code on paper into the event. */
@Injectable()
export class ScanViewModel {
  private readonly scanner = inject(QrCodeScannerViewModel);
  private readonly addresses = inject(MivoraInternalUrlToHyperlinkService);
  private readonly back = inject(LoginBackRouteService);
  private readonly links = inject(HyperlinkService);
  private readonly routes = inject(LoginSigninLibRouteService);

  readonly view = this.scanner.view;

  handle(event: QrCodeScannerEvent): void {
    this.scanner.handle(event, {
      target: 'AUTO',
      decodeHyperlink: true,
      open: (code, link) => lastValueFrom(untilDoubt(() => this.open(code, link))), // the camera reads the code again
      back: () => this.back.goBack(),
    });
  }

  private async open(code: string, link?: Hyperlink): Promise<QrCodeScannerState> {
    // A link that the scanner has already decoded is used as it is; the URL is converted only when
    // there is none. A bare code such as `T1` has no link and is no URL, so it becomes a search
    // text.
    if (link || this.addresses.isMivoraUrl(code)) await this.links.openLink(link ?? (await this.addresses.hyperlink(code)));
    else await this.routes.gotoSearchTicketResults(code);
    // Reached only after the awaited navigation has resolved, so a failed one rejects instead of
    // reporting success.
    return { status: 'SCAN_SUCCESS' };
  }
}
