import { TestBed } from '@angular/core/testing';
import { RecordForm } from '@core/forms/record-form';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { PageType } from '@repositories/organization/menu-config';
import { organizationApi } from '@repositories/organization/organization.api';
import type { PageFields } from '@repositories/page/page.api';
import { pageApi } from '@repositories/page/page.api';
import { filter, firstValueFrom } from 'rxjs';
import { newPage, pageFields, type PageRecord } from './page-fields';
import { PageFormViewModel } from './page-form.view-model';

const english = (text: string) => TranslatedText.makeSingle(Locale.EN_US, text);
const record = (page: Partial<PageRecord['page']> = {}): PageRecord => ({
  event: { pageConfig: { portfolio: {} }, pageMenuSource: { menu: [] } } as never,
  page: { ...newPage('expo'), ...page },
  tabIds: [],
});
const formOf = (from: PageRecord) => new RecordForm<PageRecord, Partial<PageFields>, typeof pageFields>(pageFields, from);

describe('the form of a page', () => {
  it('keeps what was typed when others change the page, and sends nothing else', () => {
    const form = formOf(record({ titleSource: english('Boats'), subtitleSource: english('Daily') }));
    form.group.controls.title.setValue(english('Ferries'));
    form.follow(record({ titleSource: english('Ships'), subtitleSource: english('Hourly') }));
    expect(form.values.subtitle.toJson()).toEqual({ EN_US: 'Hourly' });
    expect(form.changes()).toEqual({ title: { EN_US: 'Ferries' } });
  });

  it('checks and sends only the fields that a page of its type has', () => {
    const form = formOf(record());
    form.group.patchValue({ title: english('Quiz'), body: english('*Hello*'), video: english('javascript:alert(1)') });
    expect(form.group.valid).toBe(false);
    form.group.patchValue({ pageType: PageType.IFRAME });
    for (const [address, isValid] of [
      ['', false],
      ['javascript:alert(1)', false],
      ['data:text/html,hello', false],
      ['https://quiz.test/?token={jwt:quiz}', true],
    ] as const) {
      form.group.patchValue({ iframeUrl: english(address) });
      expect([address, form.group.valid]).toEqual([address, isValid]);
    }
    expect(form.changes()).toEqual({
      pageType: 'IFRAME',
      title: { EN_US: 'Quiz' },
      iframeUrl: { EN_US: 'https://quiz.test/?token={jwt:quiz}' },
    });
  });
});

it('has no form for a page that cannot be read, as it would be saved blank', async () => {
  const org = { orgId: 'expo', mtime: 1, nameSource: {} };
  const answer = ({ url }: { readonly url: string }) =>
    url === pageApi.read.url ? { success: false } : { success: true, organizationById: { expo: { success: true, model: org } } };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), PageFormViewModel] });
  const viewModel = TestBed.inject(PageFormViewModel);
  viewModel.params.set({ orgId: 'expo', pageId: 'boat' });
  expect(await firstValueFrom(viewModel.view.pipe(filter(({ absence }) => absence !== 'LOADING')))).toEqual({ absence: 'FAILED' });
});

it('creates a page once, also when no tab could list it at first', async () => {
  const sent: unknown[] = [];
  let isDown = true;
  const menu = [{ id: 'travel', labelSource: { EN_US: 'Travel' }, pages: ['tram'] }];
  const org = { orgId: 'expo', mtime: 1, nameSource: {}, pageMenu: { menu } };
  const answer = ({ url }: { readonly url: string }, request: object) => {
    if (url === organizationApi.read.url) return { success: true, organizationById: { expo: { success: true, model: org } } };
    if (url !== pageApi.read.url) sent.push(url);
    if (url !== organizationApi.update.url)
      return { success: true, orgPage: { pageId: 'boat', mtime: 1, titleSource: { EN_US: 'Boats' } } };
    expect(request).toMatchObject({ pageMenu: { menu: [{ id: 'travel', pages: ['tram', 'boat'] }] } });
    return isDown ? { success: false } : { success: true, org };
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), PageFormViewModel] });
  const viewModel = TestBed.inject(PageFormViewModel);
  viewModel.params.set({ orgId: 'expo', tabId: 'travel' });
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(viewModel.form.source).toBeDefined());
  viewModel.form.group.patchValue({ title: english('Boats') });

  expect(await viewModel.save()).toContain('The page exists now');
  isDown = false;
  expect(await viewModel.save()).toBeUndefined();
  expect(sent).toEqual([pageApi.create, organizationApi.update, organizationApi.update].map(({ url }) => url));
  expect(viewModel.form.group.dirty).toBe(false);
});
