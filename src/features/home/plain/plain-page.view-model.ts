import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { eventDateFormat, eventDates } from '@repositories/organization/event-dates';
import { OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { map, Observable, of } from 'rxjs';
import { whyMissing } from '../why-missing';

export interface PlainPageView {
  /** The name of the screen. */
  readonly title: string;
  /** Absent on a screen outside of events. */
  readonly event?: EventView;
}

type EventView = { readonly status: 'LOADING' } | { readonly status: 'MISSING'; readonly why: string } | ReadyView;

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
export class PlainPageViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly screen = injectScreen();

  readonly isPhone = this.screen.isPhone;
  readonly view: Observable<PlainPageView> = this.event(this.screen.params.orgId).pipe(
    map((event) => ({ title: this.screen.title, event })),
  );

  private event(orgId?: string): Observable<EventView | undefined> {
    if (!orgId || orgId === 'none') return of(undefined); // agency URLs have "none" as the event id
    return this.organizations
      .organizationModel(orgId, true)
      .pipe(map((organization) => (organization ? this.show(organization) : { status: 'LOADING' })));
  }

  private show(organization: OrganizationModel): EventView {
    if (!organization.isNormal()) return { status: 'MISSING', why: whyMissing(organization) };

    const { name, photo, description, building, city } = organization;
    return { status: 'READY', name, photo, description, place: [building, city].filter(Boolean).join(', '), ...this.dates(organization) };
  }

  private dates(organization: OrganizationModel): Pick<ReadyView, 'firstDay' | 'dates'> {
    const { occurs } = organization;
    if (occurs.isEmpty()) return {};
    const first = (options: Intl.DateTimeFormatOptions) => eventDateFormat(organization, this.locale, options).format(occurs.start);
    return {
      firstDay: { weekday: first({ weekday: 'short' }), day: first({ day: 'numeric' }) },
      dates: eventDates(organization, this.locale),
    };
  }
}
