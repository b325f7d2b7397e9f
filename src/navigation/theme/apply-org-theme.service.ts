import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { defaultColors, type Theme } from '@ui-kit/theme/theme';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { BehaviorSubject, combineLatest, distinctUntilChanged, filter, map, type Observable, of, type Subscription, switchMap } from 'rxjs';
import { MenuService } from '../menu/menu.service';

/** Gives the whole application the colours of the event that the user is in. */
@Injectable({ providedIn: 'root' })
export class ApplyOrgThemeService {
  private readonly menu = inject(MenuService);
  private readonly organizations = inject(OrganizationService);
  private readonly themes = inject(ThemeLibService);

  /** The event that the user is about to join. Its colours show in place of the current event's. */
  readonly joining = new BehaviorSubject<string | undefined>(undefined);

  /** Called at the start of a session. */
  watchOrgId(): Subscription {
    return combineLatest([this.joining, this.menu.orgId])
      .pipe(
        map(([joining, current]) => joining ?? current),
        switchMap((orgId) => (orgId ? this.theme(orgId) : of(undefined))),
        distinctUntilChanged((a, b) => JSON.stringify(a) === JSON.stringify(b)),
      )
      .subscribe((theme) => {
        this.themes.override(theme).catch((error) => log.error('cannot show the theme of the event:', error));
      });
  }

  /** Until the event is known, the colours stay as they are. */
  private theme(orgId: string): Observable<Theme | undefined> {
    return this.organizations.organizationModel(orgId, true).pipe(
      filter((organization) => !!organization),
      map(themeOf),
    );
  }
}

function themeOf({ colorTheme, primaryColor }: OrganizationModel): Theme | undefined {
  if (!colorTheme.isEnabled) return primaryColor ? { color: primaryColor } : undefined;
  const chosen = Object.entries(colorTheme.color).filter(([, color]) => color);
  return { color: { ...defaultColors, ...Object.fromEntries(chosen) }, isDark: colorTheme.isDark };
}
