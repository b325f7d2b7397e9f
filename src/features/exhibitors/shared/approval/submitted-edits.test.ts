/*
 * Plays one exhibitor through the life of its submitted edits: entered, decided, entered again,
 * taken back and read. Each step passes a new version of the record to the same service, and the
 * result depends on what the earlier steps have stored, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { StorageService } from '@core/storage/storage.service';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { Subject, switchMap } from 'rxjs';
import { type SubmittedEdits, SubmittedEditsService } from './submitted-edits.service';

const orgVendorId = OrgVendorId.make('expo', 'quay');
const record = (values: object) => ({
  ...{ address: '', zipCode: '', email: '', phone: '', website: '', facebook: '', linkedin: '', twitter: '', xing: '' },
  ...{ instagram: '', youtube: '', nameSource: TranslatedText.makeEmpty(), descriptionSource: TranslatedText.makeEmpty() },
  citySource: TranslatedText.makeEmpty(),
  ...values,
});
/**
 * The form is a full record even when none is given; `needsApproval` alone tells whether its
 * values are waiting.
 */
const vendor = (values: object, form?: object) =>
  ({ orgVendorId, ...record(values), needsApproval: !!form, form: record(form ?? {}) }) as unknown as VendorSource;
const name = (EN_US: string) => ({ nameSource: TranslatedText.fromJson({ EN_US }) });

it('tells what waits for the organisers, and what they have rejected, until the user has read it', () => {
  const stored = new Map<string, string>();
  // Replaces only the lowest storage layer with a map, so the account storage above it runs for
  // real.
  const storage = {
    get: (key: string) => stored.get(key),
    keys: () => [...stored.keys()],
    set: (key: string, text: string) => stored.set(key, text),
    del: (key: string) => stored.delete(key),
  };
  TestBed.configureTestingModule({ providers: [{ provide: StorageService, useValue: storage }] });
  const service = TestBed.inject(SubmittedEditsService);
  let edits: SubmittedEdits | undefined;
  const seen = new Subject<VendorSource>();
  seen.pipe(switchMap((it) => service.edits(it))).subscribe((it) => (edits = it));
  // Subject, `startWith` and `map` all run synchronously, so `edits` is already the new result
  // when this returns.
  const see = (next: VendorSource) => {
    seen.next(next);
    return edits;
  };
  const entered = { ...name('Quay Works'), phone: '+49 7', city: '' };
  expect(see(vendor({ ...name('Quay'), phone: '+49 1' }, entered))).toEqual({
    waiting: { name: { EN_US: 'Quay Works' }, phone: '+49 7' },
    rejected: {},
  });
  // The official name now equals the entered one, so it was accepted. The phone is still "+49 1"
  // and not "+49 7", so it counts as rejected.
  const decided = vendor({ ...name('Quay Works'), phone: '+49 1' });
  expect(see(decided)).toEqual({ waiting: {}, rejected: { phone: '+49 7' } });
  expect(see(vendor({ phone: '+49 1' }, { email: 'a@quay.test' }))).toEqual({
    waiting: { email: 'a@quay.test' },
    rejected: { phone: '+49 7' },
  });
  // Nothing needs approval, yet the form still has an editor: the e-mail was withdrawn, not
  // decided on, and must not turn up as rejected.
  const takenBack = { ...vendor({ phone: '+49 1' }, { editor: 'nina' }), needsApproval: false } as VendorSource;
  expect(see(takenBack)).toEqual({ waiting: {}, rejected: { phone: '+49 7' } });
  see(decided);
  service.markAsRead(orgVendorId);
  // With nothing waiting or rejected, the service deletes its key instead of storing empty edits.
  expect([edits, ...stored.keys()]).toEqual([{ waiting: {}, rejected: {} }, 'Mivora-visit']);
});
