import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { PageType } from '@repositories/organization/menu-config';
import { organizationApi } from '@repositories/organization/organization.api';
import { pageApi } from '@repositories/page/page.api';
import { filter, firstValueFrom } from 'rxjs';
import { PageForm } from './page-form';
import { changesOf, newValue } from './page-form-model';
import { PageFormViewModel } from './page-form.view-model';

const english = (text: string) => TranslatedText.makeSingle(Locale.EN_US, text);

describe('PageForm', () => {
  it('keeps what was typed when others change the page, and sends nothing else', () => {
    const form = new PageForm(newValue('expo'));
    const stored = newValue('expo');
    form.show({ ...stored, content: { ...stored.content, title: english('Boats'), subtitle: english('Daily') } });
    form.group.controls.content.controls.title.setValue(english('Ferries'));
    form.show({ ...stored, content: { ...stored.content, title: english('Ships'), subtitle: english('Hourly') } });
    expect(form.value.content.subtitle.toJson()).toEqual({ EN_US: 'Hourly' });
    expect(changesOf(form.before, form.value)).toEqual({ title: { EN_US: 'Ferries' } });
  });

  it('checks and sends only the fields that a page of its type has', () => {
    const form = new PageForm(newValue('expo'));
    const { classification, content, media } = form.group.controls;
    content.patchValue({ title: english('Quiz'), body: english('*Hello*') });
    media.patchValue({ video: english('javascript:alert(1)') });
    expect(form.group.valid).toBe(false);
    classification.patchValue({ pageType: PageType.IFRAME });
    for (const [address, isValid] of [
      ['', false],
      ['javascript:alert(1)', false],
      ['data:text/html,hello', false],
      ['https://quiz.test/?token={jwt:quiz}', true],
    ] as const) {
      content.patchValue({ iframeUrl: english(address) });
      expect([address, form.group.valid]).toEqual([address, isValid]);
    }
    expect(changesOf(form.before, form.value)).toEqual({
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
    sent.push(url);
    if (url !== organizationApi.update.url) return { success: true, orgPage: { pageId: 'boat', mtime: 1, titleSource: {} } };
    expect(request).toMatchObject({ pageMenu: { menu: [{ id: 'travel', pages: ['tram', 'boat'] }] } });
    return isDown ? { success: false } : { success: true, org };
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer as never), PageFormViewModel] });
  const viewModel = TestBed.inject(PageFormViewModel);
  viewModel.params.set({ orgId: 'expo', tabId: 'travel' });
  const blank = newValue('expo', undefined, 'travel');
  const value = { ...blank, content: { ...blank.content, title: english('Boats') } };

  expect(await viewModel.save(blank, value)).toContain('The page exists now');
  isDown = false;
  expect(await viewModel.save(blank, value)).toBeUndefined();
  expect(sent).toEqual([pageApi.create, organizationApi.update, organizationApi.update].map(({ url }) => url));
});
