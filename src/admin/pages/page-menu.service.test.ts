import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { organizationApi } from '@repositories/organization/organization.api';
import { delay, lastValueFrom, of, Subject } from 'rxjs';
import { type PageMenu, type PageTabJson, withOrder, withPage, withTabs } from './page-menu';
import { PageMenuService } from './page-menu.service';

const tab = (id: string, icon: string, pages: readonly string[]) => ({ id, icon, labelSource: { EN_US: id }, pages });

/** A backend that takes its time. */
function setUp() {
  let menu = [tab('travel', 'PAGE_INFO', ['boat', 'lost', 'tram', 'bike']), tab('food', 'PAGE_HELP', ['soup'])];
  let mapPage: string | undefined = 'plan';
  let mtime = 1;
  /** The answer to the next change. */
  let late: Subject<object> | undefined;
  const post = (
    { url }: { readonly url: string },
    { pageMenu }: { readonly pageMenu?: { readonly menu: readonly PageTabJson[]; readonly mapPage?: string } },
  ) => {
    if (url === organizationApi.update.url && late) {
      const reply = { success: false, isUncertain: true, isOutage: true, late };
      late = undefined;
      return of(reply);
    }
    if (url === organizationApi.update.url) {
      menu = pageMenu!.menu.map(({ label, ...it }) => ({ ...it, labelSource: label as { EN_US: string } }));
      mapPage = pageMenu!.mapPage;
    }
    const org = { orgId: 'expo', mtime: mtime++, nameSource: {}, pageMenu: { menu, mapPage } };
    return of({ success: true, org, organizationById: { expo: { success: true, model: org } } }).pipe(delay(1));
  };
  TestBed.configureTestingModule({ providers: [provideStoreWith(), { provide: HttpApiCallService, useValue: { post } }] });
  const service = TestBed.inject(PageMenuService);
  return {
    change: (edit: (menu: PageMenu) => PageMenu, map?: string) => lastValueFrom(service.change('expo', edit, map)),
    mapPage: () => mapPage,
    stored: () => menu.map(({ id, icon, pages }) => `${id} ${icon}: ${pages.join(' ')}`),
    updates: () => mtime,
    hang: () => (late = new Subject()),
  };
}

const entry = (tag: string, icon: string) => ({ tag, icon, label: TranslatedText.makeSingle(Locale.EN_US, tag), isOn: false });

describe('PageMenuService', () => {
  it('keeps the order of pages, also that of pages which could not be shown, while the tabs are changed at the same time', async () => {
    const { change, stored } = setUp();
    await Promise.all([
      change((menu) => withOrder(menu, 'travel', ['bike', 'boat', 'tram'])),
      change((menu) => withTabs(menu, [entry('food', 'PAGE_MAP'), entry('travel', 'PAGE_LINKS'), entry('new', 'PAGE_INFO')], 'expo')),
      change((menu) => withPage(menu, 'soup', new Set(['travel', 'new']))),
    ]);
    expect(stored()).toEqual(['food PAGE_MAP: ', 'travel PAGE_LINKS: bike lost boat tram soup', 'new PAGE_INFO: soup']);
  });

  it('does not wait for a change of which nobody knows how it ends', async () => {
    const { change, stored, hang } = setUp();
    const answers = hang();
    const first = change((menu) => withOrder(menu, 'travel', ['bike']));
    await change((menu) => withPage(menu, 'soup', new Set()));
    expect(stored()).toEqual(['travel PAGE_INFO: boat lost tram bike', 'food PAGE_HELP: ']);
    answers.next({ success: false });
    expect(await first).toMatchObject({ status: 'ERROR' });
  });

  it('keeps the page that is the map, until another one becomes it', async () => {
    const { change, mapPage } = setUp();
    await change((menu) => withOrder(menu, 'travel', ['bike', 'boat']));
    expect(mapPage()).toBe('plan');
    await change((menu) => menu, 'site');
    expect(mapPage()).toBe('site');
  });

  it('sends nothing for a page that stays in its tabs', async () => {
    const { change, updates } = setUp();
    expect(await change((menu) => withPage(menu, 'soup', new Set(['food'])))).toMatchObject({ status: 'SUCCESS' });
    expect(updates()).toBe(2); // one read
  });
});
