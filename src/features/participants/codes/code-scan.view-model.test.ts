/*
 * Checks what the scan view model does with a code, up to the result that it returns to the
 * scanner. The scanner is replaced by a stub that only keeps the options handed to it, so the
 * tests call the open callback themselves. The other services are stubs too, and their spies show
 * whether a request went out, a profile was opened or a toast appeared.
 */
import { TestBed } from '@angular/core/testing';
import { RepeatableLinkError } from '@core/hyperlinks/hyperlink-error';
import { encodeHyperlink, type HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { settled } from '@core/requests/doubts';
import { LoginService } from '@core/session/login.service';
import { type QrCodeScannerOptions, QrCodeScannerViewModel } from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { MenuService } from '@navigation/menu/menu.service';
import { ProfileLibRouteService } from '@navigation/screens/profile-lib-route.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { NEVER, of } from 'rxjs';
import { CodeScanViewModel } from './code-scan.view-model';

const ann = { accountId: 'ann' };

/**
 * Builds the view model for a user with the profile 'ben' in the event 'expo'. The argument is the
 * list of contacts that the user has before the scan.
 */
function start(held: readonly object[] = []) {
  // The arrow assigns a variable that is declared only on the next line. That works because it
  // runs later, when the view model calls handle.
  const scanner = { view: of(), handle: (_: unknown, it: QrCodeScannerOptions) => (options = it) };
  let options!: QrCodeScannerOptions;
  const acceptRequest = vi.fn().mockReturnValue(of({ status: 'SUCCESS', model: { contact: ann, profileId: 'ann' } }));
  const [openLink, gotoProfile, toast] = [vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      CodeScanViewModel,
      { provide: QrCodeScannerViewModel, useValue: scanner },
      { provide: ContactService, useValue: { acceptRequest, ownContacts: () => of({ array: held }) } },
      { provide: HistoryRouteService, useValue: {} },
      { provide: HyperlinkService, useValue: { openLink } },
      { provide: LoginService, useValue: { profileId: () => 'ben' } },
      { provide: MenuService, useValue: { orgId: of('expo') } },
      { provide: ProfileLibRouteService, useValue: { gotoProfile } },
      { provide: ToastService, useValue: { simple: toast } },
    ],
  });
  // The stub ignores the event itself. The call is needed because the view model hands over its
  // options only in handle, and without them there is no open to test.
  TestBed.inject(CodeScanViewModel).handle({ type: 'SCAN', text: '' });
  // Passes the token both as the raw code and inside the link, together with the action that it
  // was made from, in place of a decoding scanner.
  const scanLink = (action: HyperlinkAction) => {
    const token = encodeHyperlink(action, 'x'.repeat(43));
    return options.open(token, { token, action });
  };
  return { scan: options.open, scanLink, acceptRequest, openLink, gotoProfile, toast };
}

it('adds the owner of a badge or a code, and shows their profile', async () => {
  const { scan, scanLink, acceptRequest, gotoProfile, toast } = start();
  expect(await scan('T1002')).toEqual({ status: 'SCAN_SUCCESS' });
  expect(acceptRequest).toHaveBeenCalledWith({ code: 'T1002', orgId: 'expo' });
  expect(await scanLink({ actionType: 'CONTACT_REQUEST', profileId: 'ann' })).toEqual({ status: 'SCAN_SUCCESS' });
  // A badge code without a link and a link with a contact request take the same path, so each spy
  // has two equal calls.
  expect(gotoProfile.mock.calls).toEqual(Array(2).fill(['ann', 'expo', ann]));
  expect(toast.mock.calls).toEqual(Array(2).fill(['Added to contacts']));
});

it('shows somebody who is a contact already, without a word', async () => {
  const { scan, gotoProfile, toast } = start([ann]);
  expect(await scan('T1002')).toEqual({ status: 'SCAN_SUCCESS' });
  // The profile is opened once, but the toast is left out, because Ann's accountId is among the
  // contacts held before the scan.
  expect([gotoProfile.mock.calls.length, toast.mock.calls.length]).toEqual([1, 0]);
});

// The first three reasons have a text of their own, while BAD_REQUEST stands for those that fall
// through to the default.
it.each([
  ['TICKET_NOT_FOUND', 'Unknown badge code; please try searching the contact by name in the participant list'],
  ['HYPERLINK_INVALID', 'Unsupported QR code'],
  ['HYPERLINK_EXPIRED', 'QR code expired'],
  ['BAD_REQUEST', 'Unknown QR code'],
])('goes on scanning after %s, and says why', async (reason, message) => {
  const { scan, acceptRequest, gotoProfile, toast } = start();
  acceptRequest.mockReturnValue(of({ status: 'ERROR', reason: `AcceptContactReason.${reason}` }));
  expect(await scan('any')).toEqual({ status: 'SCANNING', message });
  // A refusal is told through the scanner's message alone: no profile opens and no toast appears.
  expect([...gotoProfile.mock.calls, ...toast.mock.calls]).toEqual([]);
});

it('lets the scanner try a code again that the backend has not answered', async () => {
  const { scan, acceptRequest } = start();
  // The reply has a message but no reason. That is what makes the view model throw instead of
  // returning a text.
  acceptRequest.mockReturnValue(settled<object>(of({ status: 'ERROR', message: 'No connection', late: NEVER })));
  await expect(scan('any')).rejects.toThrow(new RepeatableLinkError('No connection'));
});

it('tells users that a code is their own', async () => {
  // The link carries the profile of the logged-in user. The comparison comes before the request,
  // so none is sent.
  const { scanLink, acceptRequest } = start();
  expect(await scanLink({ actionType: 'CONTACT_REQUEST', profileId: 'ben' })).toMatchObject({
    message: expect.stringContaining('your own code'),
  });
  expect(acceptRequest).not.toHaveBeenCalled();
});

it('opens other links without a word about contacts', async () => {
  const { scanLink, openLink, toast } = start();
  // A link of another type returns right after openLink and never gets to the code for contacts.
  expect(await scanLink({ actionType: 'ORG', orgId: 'expo', actionTarget: 'START' })).toEqual({ status: 'SCAN_SUCCESS' });
  expect(openLink).toHaveBeenCalledOnce();
  expect(toast).not.toHaveBeenCalled();
});
