/*
 * Drives `TempFileFacade` down to the HTTP requests, which each test answers by hand in the order
 * the upload makes them: create, PUT, finish. What the subscriber sees is gathered in `events` as
 * upload states, an error's text or 'end'. The configuration names only a backend, so the bytes go
 * to its storage address.
 */
import { HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { OutageError } from '@core/requests/outage';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { FileType, MimeType } from '@core/values/mime-type';
import { TempFileType } from './temp-file.api';
import { TempFileFacade, type TempFileUpload } from './temp-file.facade';

const create = 'https://backend.test/api/v1/file/temp/create';
/**
 * Requested after a PUT has lost its connection; the answer decides whether the user reads of an
 * outage or of something that stops the file.
 */
const heartbeat = 'https://backend.test/api/v1/channel/heartbeat';
const finish = 'https://backend.test/api/v1/file/temp/finish';

describe('an upload', () => {
  let http: HttpTestingController;
  let events: (TempFileUpload | string)[];

  const file = new File(['x'.repeat(200)], 'plan.pdf', { type: 'application/pdf' });
  const start = () =>
    TestBed.inject(TempFileFacade)
      .save(file, TempFileType.GENERIC, file.name, file.size)
      .subscribe({
        next: (it) => events.push(it),
        // An `OutageError` is noted by its type, other errors by the message the user would see.
        error: (error) => events.push(error instanceof OutageError ? 'outage' : error.message),
        complete: () => events.push('end'),
      });
  // `expectOne` throws unless exactly one open request matches, and takes it off the list. With
  // several uploads, each must therefore be answered before the next one starts.
  const created = (id = '1') => http.expectOne(create).flush({ success: true, tempFileId: id, filename: `uploads/${id}` });
  const put = (id = '1') => http.expectOne(`https://backend.test/storage/uploads/${id}`);
  const last = () => events.at(-1);

  beforeEach(() => {
    vi.useFakeTimers();
    // Failed uploads are logged, which would clutter the output.
    for (const level of ['debug', 'warn', 'error'] as const) vi.spyOn(log, level).mockReturnValue();
    events = [];
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: APP_CONFIG, useValue: { backendServer: 'https://backend.test' } },
        { provide: AuthPersistenceService, useValue: { getAuth: () => ({ encoded: 'token' }) } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    // Fails if a request was sent that the test did not match, so each test also proves that
    // nothing else was asked.
    http.verify();
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('creates a record, stores the bytes, and has them checked', () => {
    start();
    created();
    const upload = put();
    expect(upload.request).toMatchObject({ method: 'PUT', body: file });
    expect(['Authorization', 'Content-Type'].map((name) => upload.request.headers.get(name))).toEqual(['Bearer token', 'application/pdf']);
    // 101 of 200 bytes give 95 * 0.505 + 5 = 52.975, shown as 53. The 5 appears twice below: once
    // before any byte is sent and once for `loaded: 0`.
    for (const loaded of [0, 101, 200]) upload.event({ type: HttpEventType.UploadProgress, loaded, total: 200 });
    // The response completes the PUT, and only then does the finishing call go out.
    upload.flush({});
    const request = http.expectOne(finish);
    expect(request.request.body).toEqual({ tempFileType: 'GENERIC', tempFileId: '1' });
    request.flush({ success: true, tempFileId: '1', url: null, mimeType: 'PDF', fileType: 'BINARY' });

    const states = events.flatMap((it) => (typeof it === 'object' && it.inProgress ? it : []));
    expect(states.map(({ status, percent, isDeterminate }) => `${status} ${percent} ${isDeterminate}`)).toEqual([
      'CREATING 0 false',
      ...['UPLOADING 5 true', 'UPLOADING 5 true', 'UPLOADING 53 true', 'UPLOADING 100 true'],
      'FINISHING 100 false',
    ]);
    const tempFile = {
      ...{ tempFileId: '1', tempFileType: TempFileType.GENERIC, name: 'plan.pdf', size: 200 },
      ...{ url: undefined, mimeType: MimeType.PDF, fileType: FileType.BINARY },
    };
    expect(events.slice(-2)).toEqual([{ inProgress: false, tempFile }, 'end']);
  });

  // The last case waits exactly the longest pause allowed between two signs of progress, counted
  // from the event sent just before.
  it.each<[string, (upload: TestRequest) => void]>([
    ['breaks', (upload) => upload.error(new ProgressEvent('error'))],
    ['ends at a gateway', (upload) => upload.flush('', { status: 502, statusText: 'Bad Gateway' })],
    ['is reported as lost', () => TestBed.inject(NetworkConnectionStatusChangeService).force(false)],
    ['is silent', () => vi.advanceTimersByTime(30_000)],
  ])('fails soon when the connection %s, and can be started again', (_, breakOff) => {
    start();
    created();
    const upload = put();
    upload.event({ type: HttpEventType.UploadProgress, loaded: 100, total: 200 });
    breakOff(upload);
    // The testing backend sets this whenever the subscription to a request ends, after an error as
    // well.
    expect(upload.cancelled).toBe(true);
    // Once the device counts as offline, no heartbeat is expected. In the other cases it has to
    // fail too before the loss is called an outage.
    if (TestBed.inject(NetworkConnectionStatusChangeService).isOnline.value)
      http.expectOne(heartbeat).flush('', { status: 502, statusText: 'Bad Gateway' });
    expect(last()).toBe('outage');
    start();
    created('2');
    put('2');
  });

  it('says that something stops the file, where another call gets an answer', () => {
    start();
    created();
    put().error(new ProgressEvent('error'));
    // Even a 401 proves that the backend can be reached, so the connection is not to blame.
    http.expectOne(heartbeat).flush({ success: false, reason: 'AUTH_INVALID_JWT' }, { status: 401, statusText: 'Unauthorized' });
    expect(last()).toMatch(/although you are connected/);
  });

  // A known reason has its own text, otherwise the backend's message is shown, and without either
  // the general one.
  it.each([
    [{ reason: 'INVALID_FILE_TYPE' }, /another type than its name says/],
    [{ reason: 'FORBIDDEN', message: 'Not today.' }, /Not today/],
    [{ reason: 'FORBIDDEN' }, /could not be uploaded/],
  ])('says why the backend refuses it: %o', (refusal, text) => {
    start();
    created();
    put().flush({});
    http.expectOne(finish).flush({ success: false, ...refusal });
    expect(last()).toMatch(text);
  });

  it('says that the web server takes no file of this size', () => {
    start();
    created();
    // The body is a page and not JSON, so the status alone must lead to the text.
    put().flush('<h1>413 Request Entity Too Large</h1>', { status: 413, statusText: 'Request Entity Too Large' });
    expect(last()).toBe('This file is too large.');
  });

  it('stores nothing without a record', () => {
    start();
    // The refusal ends the stream before the storage is reached; a PUT would be caught by
    // `verify`.
    http.expectOne(create).flush({ success: false, reason: 'FORBIDDEN' });
    expect(last()).toMatch(/could not be uploaded/);
  });

  it('is abandoned when nobody waits for it', () => {
    const subscription = start();
    created();
    const upload = put();
    subscription.unsubscribe();
    expect(upload.cancelled).toBe(true);
  });

  it('waits while three others run', () => {
    // Records are created without limit; only the PUTs have to queue.
    const uploads = ['1', '2', '3', '4', '5'].map((id) => {
      const upload = start();
      created(id);
      return upload;
    });
    const [first] = ['1', '2', '3'].map(put);
    http.expectNone(() => true);
    // The fourth gives up while still queued, so its turn must pass without a PUT.
    uploads[3]!.unsubscribe();
    // Stays below the 30 seconds after which the silent running uploads would fail by themselves
    // and free their places.
    vi.advanceTimersByTime(20_000);
    // A failed upload must free its place like a finished one, and must not end the queue for
    // those behind it.
    first!.flush({}, { status: 403, statusText: 'refused' });
    put('5');
  });
});
