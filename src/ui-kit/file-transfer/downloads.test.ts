/*
 * Runs the download services against Angular's fake HTTP backend, once as in a browser and once as
 * in the phone shell, and checks what is sent, saved, opened and told to the user. A test calls
 * setUp first, starts a download without awaiting it, answers the requests in the order in which
 * they come, and only then awaits the download. The mocks for popups, toasts, dialogs and fresh
 * addresses are shared by all tests and reset before each one, as is the list of saved names.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { VendorAnalyticsType } from '@core/files/vendor-export.api';
import { OrgFileId, OrgProfileId, OrgVendorId, ProfileFileId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { bytesOf, fakePhoneShell } from '@core/phone-shell/phone-shell.testing';
import { connectionFailed } from '@core/requests/outage';
import { FileStoppedError } from '@core/requests/stopped-file.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import type { MediaItem } from '@repositories/media/media-list';
import { EventType } from '@repositories/organization/event-type';
import { DialogService } from '../dialogs/dialog.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { ToastService } from '../toasts/toast.service';
import { FileDownloadService } from './file-download.service';
import { downloadFailed, HttpFileDownloadService } from './http-file-download.service';
import { OrgArchiveFileDownloadService } from './org-archive-file-download.service';
import { OrgCsvFileDownloadService } from './org-csv-file-download.service';
import { PortfolioDownloadService } from './portfolio-download.service';
import { VendorCsvFileDownloadService } from './vendor-csv-file-download.service';

const { XLSX } = SpreadsheetFormat;
const [showErrorPopup, simple, openDialog, fresh] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
/**
 * Assigned by setUp, so asked works only after that call, and belongs to the latest test bed.
 */
let http: HttpTestingController;
/** The names under which the browser has saved files. */
let saved: string[];

/**
 * Without a shell the services run as in a browser. An empty token makes getAuth return undefined,
 * which stands for a user without a session. The popup mock records the bare message, so tests can
 * compare plain text.
 */
function setUp(shell?: ReturnType<typeof fakePhoneShell>, encoded = 'the-token'): void {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: AuthPersistenceService, useValue: { getAuth: () => (encoded ? { encoded } : undefined) } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup: ({ message }: Error) => showErrorPopup(message) } },
      { provide: ToastService, useValue: { simple } },
      { provide: DialogService, useValue: { open: openDialog } },
      { provide: SignedUrlService, useValue: { fresh } },
      shell?.providers ?? [],
    ],
  });
  http = TestBed.inject(HttpTestingController);
  TestBed.inject(NativeReadyService); // it has to be there when the shell gets ready
  shell?.ready();
}

/**
 * Services do asynchronous work before they send, so this retries until the request is there.
 * expectOne throws while none matches, and also if two do. The end of an address is enough, which
 * lets a test ask for just /yaml.
 */
const asked = (url: string) => vi.waitFor(() => http.expectOne(({ url: sent }) => sent.endsWith(url)));
const refused = { status: 403, statusText: 'Forbidden' };
/**
 * Fails without any HTTP status, as a broken connection does. The services cannot tell the cause
 * from this alone, hence the heartbeat below.
 */
const lose = (it: TestRequest) => it.error(new ProgressEvent('error'));
/**
 * The answer has a body, but the user is expected to read the general words about a failed
 * download, not this JSON.
 */
const refuse = (it: TestRequest) => it.flush(new Blob(['{"success":false}']), refused);
/**
 * Imitates a login page that a network puts in place of the answer: it succeeds with status 200,
 * and just its media type shows that it is not the file.
 */
const showPage = (it: TestRequest) => it.flush(new Blob(['<html>'], { type: 'text/html; charset=utf-8' }));
/** What another call gets, which tells whether the connection was lost. */
const answerHeartbeat = async (isConnected: boolean) => {
  const heartbeat = await asked('/api/v1/channel/heartbeat');
  // Even a refusal proves that the server can be reached, so a 403 counts as connected. Only a
  // request that gets no answer counts as a lost connection.
  if (isConnected) heartbeat.flush({ success: false, reason: 'AUTH_INVALID_JWT' }, refused);
  else lose(heartbeat);
};
/**
 * Taken from the error itself, so the tests follow its wording.
 */
const stopped = new FileStoppedError().message;

beforeEach(() => {
  saved = [];
  // Resetting also removes behaviour that a test has given to a mock, such as the address that
  // fresh resolves with.
  for (const mock of [showErrorPopup, simple, openDialog, fresh]) mock.mockReset();
  // Keeps expected errors out of the output, and records them for the test that searches the log
  // for a signed address.
  vi.spyOn(log, 'error').mockReturnValue();
  // Saving in a browser means clicking a link with a download name. The mock notes that name
  // instead of navigating, and has to be a plain function, since an arrow function would not get
  // the link as `this`.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download);
  });
  // Adds the two methods to the existing class and does not replace it, so addresses can still be
  // parsed with new URL.
  vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => 'blob:file', revokeObjectURL: () => undefined }));
});
afterEach(() => vi.restoreAllMocks());

describe('an export', () => {
  it('is asked for with a form, and saved under its name', async () => {
    setUp();
    // These ids contain characters with a meaning of their own in a form: space, percent, equals
    // and ampersand. Unencoded, the ampersand would end the field, and %20 would come out as a
    // space.
    const selection = { mode: 'PICKED', ids: ['a b', '100%20=&'] } as const;
    const download = TestBed.inject(OrgCsvFileDownloadService).downloadOrgInviteCsv('org', selection, XLSX);
    const sent = await asked('/api/v1/org/export/invite/csv');
    expect(sent.request.headers.get('Content-Type')).toBe('application/x-www-form-urlencoded');
    // The percent sign itself is encoded, so 100%20=& becomes 100%2520%3D%26 and decodes back to
    // exactly the same id. The space in the other id becomes a plus sign.
    expect(String(sent.request.body)).toBe(
      'orgId=org&jwt=the-token&data=%7B%22selection%22%3A%5B%22a+b%22%2C%22100%2520%3D%26%22%5D%7D&spreadsheetFormat=XLSX',
    );
    sent.flush(new Blob(['rows']));
    await download;
    // The toast appears once, although the download has two stages, asking and saving.
    expect([saved, simple.mock.calls]).toEqual([['invitations.xlsx'], [['Downloading...']]]);
  });

  // The options decide the name of the file as well as the request: leads with chat set to true
  // are saved as leads-from-chats.xlsx, and aggregated visitors as visitors-by-day.xlsx.
  it.each([
    ['lead', { profileId: 'vera', chat: false, profile: true }, 'leads.xlsx'],
    ['lead', { profileId: 'vera', chat: true, profile: false }, 'leads-from-chats.xlsx'],
    ['visitor', { type: 'PERSONALIZED' }, 'visitors.xlsx'],
    ['visitor', { type: 'AGGREGATED' }, 'visitors-by-day.xlsx'],
  ] as const)('has the %ss of one exhibitor, as %o, and a name that tells which', async (list, options, filename) => {
    setUp();
    const [lists, quayline] = [TestBed.inject(VendorCsvFileDownloadService), OrgVendorId.make('org', 'quayline')];
    // The presence of a type tells the two kinds of rows apart, also for the compiler, which then
    // knows the options of each branch.
    const download =
      'type' in options
        ? lists.downloadVisitorCsv(quayline, VendorAnalyticsType[options.type], XLSX)
        : lists.downloadLeadListCsv(OrgProfileId.make('org', options.profileId), quayline, options, XLSX);
    const sent = await asked(`/api/v1/vendor/export/${list}/csv`);
    // Compares the whole object, so an option that is lost or added on the way fails the test. The
    // exhibitor is sent by its own id, without that of the organisation.
    expect(JSON.parse((sent.request.body as URLSearchParams).get('data')!)).toEqual({ vendorId: 'quayline', ...options });
    sent.flush(new Blob(['rows']));
    await download;
    expect(saved).toEqual([filename]);
  });

  // The first column is used as the name of the method to call. The archives come from addresses
  // that start with /srv-lg, the YAML files from addresses without it.
  it.each([
    ['downloadOrgYaml', '/api/v1/org/export/org/yaml', 'organization.yaml'],
    ['downloadOrgVendorYaml', '/api/v1/org/export/vendor/yaml', 'sponsor.yaml'],
    ['downloadSelectedSpeakerZip', '/srv-lg/api/v1/org/export/speaker/zip', 'speakers.zip'],
    ['downloadLectureZip', '/srv-lg/api/v1/org/export/lecture/zip', 'sessions.zip'],
    ['downloadVendorZip', '/srv-lg/api/v1/org/export/vendor/zip', 'partners.zip'],
  ] as const)('%s comes from %s', async (name, path, filename) => {
    setUp();
    const download = TestBed.inject(OrgArchiveFileDownloadService)[name]('org');
    const sent = await asked(path);
    // Without a selection an empty object is sent; the field is not left out.
    expect((sent.request.body as URLSearchParams).get('data')).toBe('{}');
    sent.flush(new Blob(['file']));
    await download;
    expect(saved).toEqual([filename]);
  });

  it('of who meets names the kinds of meetings', async () => {
    setUp();
    const download = TestBed.inject(OrgCsvFileDownloadService).downloadOrgEventParticipantCsv('org', [EventType.SPOT], XLSX);
    const sent = await asked('/srv-lg/api/v1/org/export/participant/event/csv');
    // The kind of meeting travels with the prefix EventType, as the backend is sent it here, and
    // not as the bare name SPOT.
    expect((sent.request.body as URLSearchParams).get('data')).toBe('{"eventTypes":["EventType.SPOT"]}');
    sent.flush(new Blob(['rows']));
    await download;
    expect(saved).toEqual(['meeting-participants.xlsx']);
  });

  // The third column says whether the heartbeat gets an answer; undefined means that none is
  // expected, because the server itself has answered. The same broken request leads to
  // connectionFailed when the heartbeat is lost too, and to the text about a stopped file when it
  // gets through.
  it.each([
    ['a refusal', refuse, undefined, downloadFailed],
    ['an answer without a file', (it: TestRequest) => it.flush(new Blob()), undefined, downloadFailed],
    ['a lost connection', lose, false, connectionFailed],
    ['a page of a Wi-Fi', showPage, false, connectionFailed],
    ['an end that only this download meets', lose, true, stopped],
  ])('saves nothing after %s, and says so, in a browser and in the phone shell', async (_, answer, isConnected, text) => {
    // Both platforms run within one test, so beforeEach does not run between them. The test bed
    // and the popup mock are therefore reset by hand, or the second round would count the popup of
    // the first.
    for (const shell of [undefined, fakePhoneShell()]) {
      TestBed.resetTestingModule();
      showErrorPopup.mockReset();
      setUp(shell);
      const download = TestBed.inject(OrgArchiveFileDownloadService).downloadOrgYaml('org');
      answer(await asked('/yaml'));
      // Has to come before the await below, since the download waits for this answer before it can
      // choose its words.
      if (isConnected !== undefined) await answerHeartbeat(isConnected);
      await download;
      expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith(text);
      // Checks both ways out: names saved by the browser, and files opened by the phone.
      expect([saved, shell?.fileOpener.open.mock.calls ?? []]).toEqual([[], []]);
    }
  });

  it('is written to a file of the phone, and opened', async () => {
    const shell = fakePhoneShell();
    setUp(shell);
    const selection = { mode: 'PICKED', ids: ['b', 'a'] } as const;
    const download = TestBed.inject(OrgArchiveFileDownloadService).downloadSelectedSpeakerZip('org', selection);
    const sent = await asked('/speaker/zip');
    // The ids keep the order in which they were picked, b before a.
    expect((sent.request.body as URLSearchParams).get('data')).toBe('{"selection":["b","a"]}');
    sent.flush(new Blob(['photos']));
    await download;
    const [address] = shell.fileOpener.open.mock.calls[0]!;
    // The name gets five characters between its stem and its ending. They are not known in
    // advance, so a pattern checks what surrounds them.
    expect(address).toMatch(/speakers-\w{5}\.zip$/);
    // Reads back what was stored under the address that was opened, which proves that the file was
    // written there with the right content.
    expect(new TextDecoder().decode(await bytesOf(shell.files.contents.get(address)!))).toBe('photos');
  });

  // Here the promise rejects, unlike after a failed request, where the user gets a popup. No toast
  // has announced a download by then.
  it('needs a session', async () => {
    setUp(undefined, '');
    await expect(TestBed.inject(OrgArchiveFileDownloadService).downloadOrgYaml('org')).rejects.toThrow(
      'not logged in, cannot authenticate',
    );
    expect(simple).not.toHaveBeenCalled();
  });
});

describe('a stored file', () => {
  // The word in the signature serves as a marker, which the test of the phone shell looks for in
  // the log.
  const signed = { name: 'slides.pdf', url: 'https://files.test/slides?signature=secret', expires: new Date() };
  const slides = OrgFileId.make('org', 'slides');

  // A path without a host, so it belongs to the app's own server, whose answers the page may read.
  // A failure there needs another explanation than one at a foreign address.
  const own = '/storage/files/slides?signature=secret';
  // The request is lost in all four cases; address, token and heartbeat decide what follows. A
  // foreign address is offered in a tab without a reason, an own one with the reason. A token
  // rules the tab out, as a link cannot send it, and so does a lost connection, which would stop
  // the tab as well.
  it.each([
    { name: 'can be opened in a tab if its server does not let the page read it', url: signed.url, offered: {} },
    { name: 'can be opened in a tab if something stops the download', url: own, offered: { reason: stopped } },
    { name: 'is not offered in a tab, which would send no token', url: own, token: 'the-token', told: stopped },
    { name: 'is not offered in a tab without a connection', url: signed.url, isLost: true, told: connectionFailed },
  ])('$name', async ({ url, token, isLost, offered, told }) => {
    setUp();
    const download = TestBed.inject(HttpFileDownloadService).httpGetDownload(async () => ({ name: 'slides.pdf', url, token }));
    lose(await asked(url));
    await answerHeartbeat(!isLost);
    // A failure that the user has been told about resolves to false and does not reject.
    expect(await download).toBe(false);
    // Each row has either offered or told, and the missing one demands an empty list. So the test
    // also fails if the user gets both a dialog and a popup.
    expect(openDialog.mock.calls.map(([, { data }]) => data)).toEqual(offered ? [{ filename: 'slides.pdf', url, ...offered }] : []);
    expect(showErrorPopup.mock.calls).toEqual(told ? [[told]] : []);
  });

  it('has no address: the user reads why', async () => {
    setUp();
    fresh.mockRejectedValue(new Error('This file is gone.'));
    await TestBed.inject(FileDownloadService).download('slides');
    // The message of the failed lookup reaches the user unchanged, and no request for a file is
    // needed to get there.
    expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('This file is gone.');
  });

  it('is downloaded and opened by the phone shell, whose errors are not logged with the address', async () => {
    const shell = fakePhoneShell();
    setUp(shell);
    fresh.mockResolvedValue(signed);
    await TestBed.inject(FileDownloadService).download(slides);
    const [[url, file, headers]] = shell.fileTransfer.download.mock.calls as [[string, string, object]];
    // The headers are empty, as the signed address carries its own permission and needs no token.
    // The file that is opened is the one to which the shell has downloaded.
    expect([url, headers, shell.fileOpener.open.mock.calls]).toEqual([signed.url, {}, [[file, undefined]]]);

    // Fails just the next opening, so the second download gets its file but finds no app for it.
    shell.fileOpener.open.mockRejectedValueOnce(new Error('no activity'));
    await TestBed.inject(FileDownloadService).download(slides);
    // The error contains the full signed address on purpose, to see whether it gets into the log.
    shell.fileTransfer.download.mockRejectedValue(new Error(`cannot read ${signed.url}`));
    await TestBed.inject(FileDownloadService).download(slides);
    expect(showErrorPopup.mock.calls).toEqual([['No app on your phone can open this file.'], [downloadFailed]]);
    // Three downloads but two openings: the third one fails while fetching, so there is no file to
    // open.
    expect(shell.fileOpener.open).toHaveBeenCalledTimes(2);
    // Joins all arguments of all log calls into one text, so the marker is found wherever it may
    // stand.
    expect(vi.mocked(log.error).mock.calls.flat().map(String).join()).not.toContain('secret');
  });

  // The item has an address and a title of its own, which differ from those of the signed file.
  // The name under which it is saved thus shows which of the two was used.
  const document: MediaItem = { kind: 'DOCUMENT', state: 'KEEP', fileId: 'slides', url: '/expired', title: 'Slides' };
  it.each([
    { name: 'of an event, by a new address', owner: 'org', isKnown: true, id: slides, url: signed.url, savedAs: 'slides.pdf' },
    {
      name: 'of a person, by a new address',
      owner: { profileId: 'sam' },
      isKnown: true,
      id: ProfileFileId.make('sam', 'slides'),
      url: signed.url,
      savedAs: 'slides.pdf',
    },
    { name: 'by its own address if there is no new one', owner: 'org', isKnown: false, id: slides, url: '/expired', savedAs: 'Slides' },
  ])('of a portfolio is downloaded $name', async ({ owner, isKnown, id, url, savedAs }) => {
    setUp();
    // The rejection is not the end of the download: the item's own address is used instead, and
    // its title becomes the name, Slides without an ending.
    fresh.mockImplementation(() => (isKnown ? Promise.resolve(signed) : Promise.reject(new Error('refused'))));
    const download = TestBed.inject(PortfolioDownloadService).download(document, owner);
    (await asked(url)).flush(new Blob(['slides']));
    await download;
    // The id depends on the owner: an organisation leads to an OrgFileId, a person to a
    // ProfileFileId. A new address is asked for once, even when that fails.
    expect(fresh).toHaveBeenCalledExactlyOnceWith(id);
    expect(saved).toEqual([savedAs]);
  });
});
