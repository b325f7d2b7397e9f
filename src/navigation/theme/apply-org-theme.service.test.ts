/*
 * Checks which themes `ApplyOrgThemeService` hands to `ThemeLibService.override` as the current
 * organisation and its data change. `start` replaces the three services it works with by stubs,
 * and the tests then push values through subjects and compare the recorded calls.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { OrganizationService } from '@repositories/organization/organization.service';
import { defaultColors, type Theme } from '@ui-kit/theme/theme';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { BehaviorSubject, Subject } from 'rxjs';
import { MenuService } from '../menu/menu.service';
import { ApplyOrgThemeService } from './apply-org-theme.service';

describe('ApplyOrgThemeService', () => {
  const plain = { isEnabled: false, color: {} };
  // `orgId` starts as undefined, so `watchOrgId` itself causes the first call, with no theme. The
  // organisations are plain subjects that emit nothing until a test does so.
  const start = (override = vi.fn((_theme?: Theme) => Promise.resolve())) => {
    const orgId = new BehaviorSubject<string | undefined>(undefined);
    const organizations: Readonly<Record<string, Subject<object | undefined>>> = { a: new Subject(), b: new Subject() };
    TestBed.configureTestingModule({
      providers: [
        { provide: MenuService, useValue: { orgId } },
        { provide: OrganizationService, useValue: { organizationModel: (id: string) => organizations[id] } },
        { provide: ThemeLibService, useValue: { override } },
      ],
    });
    TestBed.inject(ApplyOrgThemeService).watchOrgId();
    return { orgId, a: organizations['a']!, b: organizations['b']!, themes: () => override.mock.calls.map(([theme]) => theme) };
  };

  it('shows the colours of each event, and none outside of events', () => {
    const { orgId, a, b, themes } = start();
    orgId.next('a');
    a.next(undefined);
    a.next({ colorTheme: plain, primaryColor: '#aa0000' });
    // New objects with the same colours: only the name differs, so no further call is expected.
    a.next({ colorTheme: { ...plain }, primaryColor: '#aa0000', name: 'Renamed' });
    orgId.next('b');
    // An enabled theme takes precedence over `primaryColor`, and its undefined `secondary` must
    // leave the default colour in place.
    b.next({ colorTheme: { isEnabled: true, isDark: true, color: { primary: '#00bb00', secondary: undefined } }, primaryColor: '#aa0000' });
    orgId.next(undefined);
    expect(themes()).toEqual([
      undefined,
      { color: '#aa0000' },
      { color: { ...defaultColors, primary: '#00bb00' }, isDark: true },
      undefined,
    ]);
  });

  it('goes on after a theme that could not be shown', async () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    // Only real themes fail; resetting to undefined still succeeds.
    const { orgId, a, themes } = start(vi.fn((theme?: Theme) => (theme ? Promise.reject(new Error('offline')) : Promise.resolve())));
    orgId.next('a');
    a.next({ colorTheme: plain, primaryColor: '#aa0000' });
    // Gives the rejection a chance to be handled before the organisation changes.
    await Promise.resolve();
    orgId.next(undefined);
    expect(error).toHaveBeenCalledOnce();
    // The initial undefined, the theme that failed, and the undefined after leaving.
    expect(themes()).toHaveLength(3);
  });
});
