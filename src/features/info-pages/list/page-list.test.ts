import { TestBed } from '@angular/core/testing';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { HistoryService } from '@navigation/history/history.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { pageScreens } from '@navigation/screens/page-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { organizationApi } from '@repositories/organization/organization.api';
import { type PageListView, PageListViewModel } from './page-list.view-model';

it('opens the first page that the user may read, and leaves out the others', () => {
  vi.useFakeTimers();
  const menu = [{ id: 'info', label: 'Practical info', pages: ['draft', 'way', 'halls'] }];
  const answer = ({ url }: Call<object, object>) => {
    const model = (title: string) => ({ success: true, model: { pageId: title, title, mtime: 1 } });
    return url === organizationApi.read.url
      ? { success: true, organizationById: { expo: { success: true, model: { orgId: 'expo', mtime: 1, pageMenu: { menu } } } } }
      : { success: true, pageById: { draft: { success: false, reason: 'NOT_FOUND' }, way: model('way'), halls: model('halls') } };
  };
  const redirect = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      PageListViewModel,
      provideStoreWith(answer),
      provideScreen(pageScreens.list, { orgId: 'expo', pageMenuId: 'info' }),
      { provide: HistoryService, useValue: { hasReturned: false } },
      { provide: ScreenService, useValue: { redirect } },
    ],
  });
  let view: PageListView | undefined;
  TestBed.inject(PageListViewModel).view.subscribe((it) => (view = it));
  vi.advanceTimersByTime(1000); // requests are gathered
  vi.useRealTimers();
  expect(view?.rows.map(({ title }) => title)).toEqual(['way', 'halls']);
  expect(view?.header.title).toBe('Practical info');
  expect(redirect.mock.calls).toEqual([[pageScreens.detail, 'expo', 'info', 'way']]);
});
