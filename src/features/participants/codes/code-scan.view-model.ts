/*
 * Decides what a code that the shared scanner has read leads to, and tells the scanner whether to
 * go on. Each scanner event is passed on with a set of options, whose open callback does the work.
 * It refuses the user's own code, opens links that are not about contacts, and sends everything
 * else to the backend as a contact request. The answer is either SCAN_SUCCESS, or SCANNING with a
 * message, or an error that is thrown.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { linkError } from '@core/hyperlinks/hyperlink-error';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { untilDoubt } from '@core/requests/doubts';
import { LoginService } from '@core/session/login.service';
import type { QrCodeScannerEvent, QrCodeScannerState } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { QrCodeScannerViewModel } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { MenuService } from '@navigation/menu/menu.service';
import { profileConnectScreens } from '@navigation/screens/profile-connect-lib-route.service';
import { ProfileLibRouteService } from '@navigation/screens/profile-lib-route.service';
import { contactApi } from '@repositories/contact/contact.api';
import { ContactService } from '@repositories/contact/contact.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { firstValueFrom, lastValueFrom } from 'rxjs';

/** Adds the person whose code or badge the user scans to the contacts, and opens other links of ours. */
@Injectable()
export class CodeScanViewModel {
  private readonly scanner = inject(QrCodeScannerViewModel);
  private readonly contacts = inject(ContactService);
  private readonly history = inject(HistoryRouteService);
  private readonly links = inject(HyperlinkService);
  private readonly login = inject(LoginService);
  private readonly menu = inject(MenuService);
  private readonly profiles = inject(ProfileLibRouteService);
  /**
   * Asked after the request whether the screen still exists.
   */
  private readonly screen = inject(DestroyRef);
  private readonly toasts = inject(ToastService);

  readonly view = this.scanner.view;
  /**
   * Subscribed at creation, so that the contacts can be there by the first scan. It is undefined
   * until they have been loaded.
   */
  private readonly held = toSignal(this.contacts.ownContacts(true));

  handle(event: QrCodeScannerEvent): void {
    this.scanner.handle(event, {
      target: 'AUTO',
      decodeHyperlink: true,
      open: (code, link) => lastValueFrom(untilDoubt(() => this.open(code, link))), // the camera reads the code again
      back: () => void this.history.leave(...Object.values(profileConnectScreens)),
    });
  }

  /**
   * Without a link the code is taken for that of a badge, and only the backend can tell whether it
   * is one.
   */
  private async open(code: string, link?: Hyperlink): Promise<QrCodeScannerState> {
    if (link?.action.actionType === 'CONTACT_REQUEST') {
      if (link.action.profileId === this.login.profileId())
        return scanning($localize`:@@profile_connect_lib.own_code:This is your own code. Let somebody else scan it.`);
    } else if (link) {
      await this.links.openLink(link);
      return { status: 'SCAN_SUCCESS' };
    }

    // Read before the request, because afterwards the list may already contain the new contact,
    // and the toast would be missing.
    const held = this.held()?.array ?? [];
    // Taken once, so that the request and the profile belong to the same event even if the user
    // changes it in between.
    const orgId = await firstValueFrom(this.menu.orgId);
    const accepted = await lastValueFrom(this.contacts.acceptRequest({ code, orgId }));
    if (accepted.status === 'ERROR') {
      // Without a reason there is no refusal to explain, so the error is thrown and the scanner
      // can let the user try the code again.
      if (!accepted.reason) throw linkError(accepted);
      return scanning(textFor(accepted.reason));
    }
    if (accepted.status === 'SUCCESS') {
      const { contact, profileId } = accepted.model;
      // Whoever has left the screen during the request keeps the new contact, but is not pulled
      // away from where they are now.
      if (!this.screen.destroyed) await this.profiles.gotoProfile(profileId, orgId, contact);
      // With Ann held and Ann accepted this is false, and no toast appears. For an empty list, or
      // one not loaded yet, every gives true, and the contact counts as new.
      const isNew = held.every(({ accountId }) => accountId !== contact.accountId);
      if (isNew) void this.toasts.simple($localize`:@@contact_lib.manage.add_success_msg:Added to contacts`);
    }
    return { status: 'SCAN_SUCCESS' };
  }
}

const reasons = contactApi.accept.reasonEnum;

/**
 * Reasons with the same way out share a text: the four about badges all advise searching by name.
 */
function textFor(reason: string): string {
  switch (reason) {
    case reasons.UNKNOWN_EXT_USER_ID:
    case reasons.TICKET_NOT_FOUND:
    case reasons.TICKET_NOT_UNIQUE:
    case reasons.TICKET_NOT_PERSONALIZED:
      return $localize`:@@feature_libs.profile_connect_lib.unknown:Unknown badge code; please try searching the contact by name in the participant list`;
    case reasons.HYPERLINK_UNSUPPORTED:
    case reasons.HYPERLINK_INVALID:
      return $localize`:@@feature_libs.profile_connect_lib.unsupported:Unsupported QR code`;
    case reasons.HYPERLINK_EXPIRED:
      return $localize`:@@feature_libs.profile_connect_lib.expired:QR code expired`;
    // Also catches reasons that are added to the API later, so that the user is never left without
    // a message.
    default:
      return $localize`:@@qr_scan_lib.unknown:Unknown QR code`;
  }
}

function scanning(message: string): QrCodeScannerState {
  return { status: 'SCANNING', message };
}
