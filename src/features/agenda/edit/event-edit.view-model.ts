import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable, of, Subject, switchMap } from 'rxjs';
import type { EventChange } from './event-change';

export interface EventEditParams {
  readonly eventId: string;
  readonly mode: EditMode;
}

export interface EventEditView extends ActionState {
  readonly mode: EditMode;
  /** Only an organiser can change the meeting; to others, it is forbidden. */
  readonly event: EventModel | Absence;
  /** The photo of its creator. */
  readonly photo?: ContactModel['photo'];
  readonly createdBy?: string;
  readonly now: Date;
}

export type EventEditEvent = EventChange | { readonly type: 'RETRY' };

/** Changes the time, the place or the text of a meeting: in a dialog, or on a page of a phone. */
@Injectable()
export class EventEditViewModel {
  private readonly events = inject(EventService);
  private readonly contacts = inject(ContactService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly locales = inject(LocaleService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal();
  private readonly successes = new Subject<void>();

  readonly params = new WidgetParams<EventEditParams>();
  readonly view: Observable<EventEditView> = this.params.changes.pipe(
    switchMap(({ eventId, mode }) =>
      combineLatest([this.event(eventId), this.time.referenceDate, this.saving.state]).pipe(
        map(([event, { now }, saving]) => ({ ...saving, ...event, mode, now })),
      ),
    ),
  );
  /** Emits when the backend has agreed. */
  readonly saved: Observable<void> = this.successes;

  handle(event: EventEditEvent): void {
    const { eventId } = this.params.value;
    switch (event.type) {
      case 'MOVE':
        return this.save(() => this.events.movePeriod(eventId, event.period));
      case 'RELOCATE':
        return this.save(() => this.events.location(eventId, event.place, '')); // the place includes the address
      case 'DESCRIBE':
        return this.save(() => this.events.update(eventId, { name: this.text(event.name), description: this.text(event.description) }));
      case 'RETRY':
        return this.events.reload([eventId]);
    }
  }

  private save(change: Parameters<UserAction['run']>[0]): void {
    this.saving.run(change, { done: () => this.successes.next(), refused: this.refused });
  }

  private event(eventId: string): Observable<Pick<EventEditView, 'event' | 'photo' | 'createdBy'>> {
    return this.events.eventModel(eventId, true).pipe(
      switchMap((event) => {
        if (!event?.isNormal()) return of({ event: absenceOf(event) });
        if (!event.iAmAdmin) return of({ event: 'FORBIDDEN' as const });
        return this.contacts.contactModel(event.creator, true).pipe(
          map((creator) => ({
            event,
            photo: creator?.photo,
            createdBy: creator && $localize`:@@agenda_lib.detail.mobile.header.subtitle.text:Created by ${creator.nameOrEmail}:name:`,
          })),
        );
      }),
    );
  }

  /** Also an empty text is sent, as it replaces the old one. */
  private text(text: string | undefined) {
    return text === undefined ? undefined : { [Locale.getName(this.locales.locale)]: text };
  }
}
