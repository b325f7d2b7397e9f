import { TestBed } from '@angular/core/testing';
import { OrgCatalogId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { CatalogJson } from '../catalog/catalog.api';
import { CatalogService } from '../catalog/catalog.service';
import { replaceMarks } from './mark-config.api';
import { MarkConfigService } from './mark-config.service';

describe('MarkConfigService', () => {
  const tools = OrgCatalogId.make('expo', 'tools');
  const catalog = (mtime: number, tag: string): CatalogJson => ({
    ...{ catalogId: 'tools', mtime, markSelectFilename: `${tag}.csv` },
    markSelect: [{ type: 'LEAF', title: '', nodes: [{ tag: 'all', code: '1', nodes: [{ tag, code: '1.1' }] }] }],
  });
  let reply: object;
  let read: object;
  const setUp = () => {
    TestBed.configureTestingModule({ providers: provideStoreWith(({ url }) => (url === replaceMarks.url ? reply : read)) });
    const [catalogs, marks] = [TestBed.inject(CatalogService), TestBed.inject(MarkConfigService)];
    catalogs.put('expo', [catalog(1, 'saws')], {});
    marks.put('', [{ orgId: 'expo', mtime: 1, labels: { saws: 'Saws' } }], {});
    const shown: (string | undefined)[] = [];
    catalogs.marks(tools, false).subscribe((tags) => shown.push(tags?.toArray().join(' ')));
    marks.markLabels('expo').subscribe((labels) => shown.push(labels?.label('saws', '–')));
    return { marks, shown };
  };

  it('shows the new marks and labels as soon as they have been replaced', () => {
    const { marks, shown } = setUp();
    reply = { success: true, catalog: catalog(2, 'drills'), markConfig: { orgId: 'expo', mtime: 2, labels: { drills: 'Drills' } } };
    const states: string[] = [];
    marks.update(tools, 't1', 'drills.csv').subscribe(({ status }) => states.push(status));
    expect(states).toEqual(['SUCCESS']);
    expect(shown).toEqual(['all saws', 'Saws', 'all drills', '–']);
  });

  it('shows the marks and labels that somebody else has replaced', async () => {
    const { shown } = setUp();
    const markConfig = { orgId: 'expo', mtime: 2, labels: { drills: 'Drills' } };
    read = { success: true, catalogById: { tools: { success: true, model: catalog(2, 'drills') } }, markConfig };
    TestBed.inject(IncomingMessageService).handleReply([{ type: 'CATALOG_CHANGE', data: { orgId: 'expo', catalogId: 'tools' } }]);
    await vi.waitFor(() => expect(shown.slice(2).sort()).toEqual(['all drills', '–']));
  });

  it('has no tree of a catalogue without marks', () => {
    setUp();
    const catalogs = TestBed.inject(CatalogService);
    const [model] = catalogs.put('expo', [{ catalogId: 'new', mtime: 1, markSelect: [{ type: 'LEAF', title: '', nodes: [] }] }], {});
    expect(model?.markSelect).toEqual([]);
  });

  it('keeps the marks, and says why, when the file is refused', () => {
    const { marks, shown } = setUp();
    reply = { success: false, reason: 'INVALID_CSV', message: 'The file has no tags.' };
    let ended: object = {};
    marks.update(tools, 't1', 'drills.csv').subscribe((state) => (ended = state));
    expect(ended).toMatchObject({ status: 'ERROR', message: 'The file has no tags.' });
    expect(shown).toEqual(['all saws', 'Saws']);
  });

  it('takes a file that was used up as taken when the marks are those of the file', () => {
    const { marks, shown } = setUp();
    reply = { success: false, reason: 'BAD_REQUEST', isUncertain: true };
    const model = catalog(Date.now(), 'drills');
    const markConfig = { orgId: 'expo', mtime: 2, labels: { drills: 'Drills' } };
    read = { success: true, catalogById: { tools: { success: true, model } }, markConfig };
    const ends: string[] = [];
    marks.update(tools, 't1', 'saws.csv').subscribe(({ status }) => ends.push(status));
    marks.update(tools, 't2', 'drills.csv').subscribe(({ status }) => ends.push(status));
    expect(ends).toEqual(['ERROR', 'SUCCESS']);
    expect(shown.slice(-2)).toEqual(['all drills', '–']);
  });
});
