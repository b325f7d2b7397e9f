/*
 * Checks how sub-mark records become models, which of them are left out and how they are filtered
 * by catalogue. The store gets its answers from a function that reads `subMarks` when it is
 * called, so a test has to assign that variable before it subscribes to a list. The last test
 * needs no answer, because it puts its records into the store itself.
 */
import { TestBed } from '@angular/core/testing';
import { OrgCatalogId, OrgSubMarkId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { log } from '@core/log/logger';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { TagSelectJson } from '../organization/tag-select/tag-select.api';
import type { SubMarkConfigJson } from './sub-mark-config.api';
import { SubMarkConfigService } from './sub-mark-config.service';

describe('SubMarkConfigService', () => {
  const drive: TagSelectJson = { type: 'MULTI', title: 'Drive', tags: ['electric'] };
  // A readable record of the catalogue "tools". `more` is spread last, so its fields replace the
  // defaults.
  const config = (subMarkId: string, more: Partial<SubMarkConfigJson> = {}): SubMarkConfigJson => ({
    ...{ catalogId: 'tools', subMarkId, mtime: 1, select: [drive], labels: { electric: 'Electric' } },
    ...more,
  });
  let subMarks: readonly SubMarkConfigJson[];
  let service: SubMarkConfigService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: provideStoreWith(() => ({ success: true, subMarks })) });
    service = TestBed.inject(SubMarkConfigService);
  });

  it('leaves out a configuration that cannot be read, and keeps the others', () => {
    // Keeps the expected errors out of the output and records them; the second argument of each
    // call is the reason compared below.
    const error = vi.spyOn(log, 'error').mockReturnValue();
    const tree: TagSelectJson = { type: 'LEAF', title: '', nodes: [] };
    // The first record has two selects and the second one of the wrong type, so only the third
    // gets through. The reasons are expected in the same order.
    subMarks = [config('two', { select: [drive, drive] }), config('tree', { select: [tree] }), config('drive')];
    let listed: readonly string[] = [];
    service.list('expo', true).subscribe(({ array }) => (listed = array.map(({ select }) => select.title)));
    expect(listed).toEqual(['Drive']);
    expect(error.mock.calls.map(([, reason]) => String(reason))).toEqual([
      'Error: tag select must have length 1',
      'Error: tag select must be multi',
    ]);
  });

  it('lists the configurations of one catalogue', () => {
    subMarks = [config('drive'), config('area', { catalogId: 'services' })];
    // Returns what has been emitted by the time of `unsubscribe`, so the answer has to arrive
    // synchronously. A catalogue without records, such as "rooms", gives an empty array.
    const listed = (catalogId: string) => {
      let ids: readonly string[] = [];
      service
        .listCatalog(OrgCatalogId.make('expo', catalogId), true)
        .subscribe(({ array }) => (ids = array.map(({ orgSubMarkConfigId }) => orgSubMarkConfigId.subMarkId)))
        .unsubscribe();
      return ids;
    };
    expect([listed('services'), listed('tools'), listed('rooms')]).toEqual([['area'], ['drive'], []]);
  });

  it('has labels to edit when the backend sends them in all languages, even if there are none', () => {
    service.put(
      'expo',
      [config('full', { labelsSource: { electric: { DE_DE: 'Elektrisch' } } }), config('empty', { labelsSource: {} })],
      {},
    );
    const labels = (id: string) => {
      let source: ReadonlyMap<string, TranslatedText> | undefined;
      // With `load` false, this reads what `put` has stored.
      service.subMarkConfigSource(OrgSubMarkId.make('expo', 'tools', id), false).subscribe((it) => (source = it?.labelsSource));
      return source;
    };
    expect(labels('full')?.get('electric')?.getText(Locale.DE_DE)).toBe('Elektrisch');
    // An empty `labelsSource` has to give an empty map; undefined would mean that there is nothing
    // to edit.
    expect(labels('empty')?.size).toBe(0);
  });
});
