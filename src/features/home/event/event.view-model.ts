import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { routeParams } from '@navigation/states/route-params';
import { OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { max, subMilliseconds } from 'date-fns';
import { distinctUntilChanged, map, Observable, switchMap } from 'rxjs';
import { eventState } from '../home.states';

export type EventView =
  { readonly status: 'LOADING' } | { readonly status: 'MISSING'; readonly why: 'EXISTS' | 'PERMISSION' | 'NETWORK' } | ReadyView;

interface ReadyView {
  readonly status: 'READY';
  readonly name: string;
  readonly photo?: string;
  readonly firstDay?: { readonly weekday: string; readonly day: string };
  readonly dates?: string;
  readonly place: string;
  readonly description: string;
}

@Injectable()
export class EventViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly locale = inject(LocaleService).acceptLanguage();

  readonly view: Observable<EventView> = routeParams(eventState).pipe(
    map(({ orgId }) => orgId),
    distinctUntilChanged(),
    switchMap((orgId) => this.organizations.organizationModel(orgId, true)),
    map((organization) => (organization ? this.show(organization) : { status: 'LOADING' })),
  );

  private show(organization: OrganizationModel): EventView {
    if (organization.isSpecialExists()) return { status: 'MISSING', why: 'EXISTS' };
    if (organization.isSpecialPermission()) return { status: 'MISSING', why: 'PERMISSION' };
    if (!organization.isNormal()) return { status: 'MISSING', why: 'NETWORK' };

    const { name, photo, description, building, city } = organization;
    return { status: 'READY', name, photo, description, place: [building, city].filter(Boolean).join(', '), ...this.dates(organization) };
  }

  /** In the event's time zone; whole days are the same everywhere. */
  private dates({ occurs, timezone }: OrganizationModel): Pick<ReadyView, 'firstDay' | 'dates'> {
    if (occurs.isEmpty()) return {};
    const timeZone = (occurs.periods.every(({ isTimed }) => isTimed) && timezone) || undefined;
    const format = (options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(this.locale, { ...options, timeZone });
    return {
      firstDay: { weekday: format({ weekday: 'short' }).format(occurs.start), day: format({ day: 'numeric' }).format(occurs.start) },
      // What ends at midnight does not reach the next day.
      dates: format({ dateStyle: 'long' }).formatRange(occurs.start, max([occurs.start, subMilliseconds(occurs.end, 1)])),
    };
  }
}
