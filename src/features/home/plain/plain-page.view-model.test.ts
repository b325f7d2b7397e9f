import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { homeScreens } from '@navigation/screens/home-lib-route.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { Screen } from '@navigation/screens/screen';
import { AgencyRouteState } from '@navigation/states/route-states';
import { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { firstValueFrom } from 'rxjs';
import { PlainPageViewModel } from './plain-page.view-model';

it('shows no event on a page of a whole agency', async () => {
  const router = provideScreen(new Screen(AgencyRouteState, 'company', '/company', { title: 'Company' }), { agencyId: 'a', orgId: 'none' });
  TestBed.configureTestingModule({ providers: [provideStoreWith(), router, PlainPageViewModel] });
  expect(await firstValueFrom(TestBed.inject(PlainPageViewModel).view)).toEqual({ title: 'Company', event: undefined });
});

describe('the dates of an event', () => {
  const at = (hour: string) => Date.parse(`2026-03-${hour}:00Z`);

  it.each<[string, Partial<OrganizationJson>, string, string]>([
    ['in its time zone', { timezone: 'Pacific/Auckland', occurs: [{ start: at('10T20'), end: at('12T04') }] }, '11', 'March 11 – 12, 2026'],
    ['until midnight', { timezone: 'UTC', occurs: [{ start: at('10T09'), end: at('12T00') }] }, '10', 'March 10 – 11, 2026'],
    ['on whole days', { timezone: 'UTC', occurs: [{ startDay: [2026, 'MAR', 10], endDay: [2026, 'MAR', 10] }] }, '10', 'March 10, 2026'],
    [
      'in a time zone that the browser does not know',
      { timezone: 'Mars/Utopia', occurs: [{ start: at('10T12'), end: at('10T12') }] },
      '10',
      'March 10, 2026',
    ],
    ['without a time zone', { occurs: [{ start: at('10T12'), end: at('10T12') }] }, '10', 'March 10, 2026'],
  ])('%s', async (_, json, day, dates) => {
    const router = provideScreen(homeScreens.home, { orgId: 'expo' });
    TestBed.configureTestingModule({ providers: [provideStoreWith(), router, PlainPageViewModel] });
    TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, ...json }], {});
    const { event } = await firstValueFrom(TestBed.inject(PlainPageViewModel).view);
    if (event?.status !== 'READY') throw new Error(event?.status);
    expect([event.firstDay?.day, event.dates?.replace(/\s/g, ' ')]).toEqual([day, dates]);
  });
});
