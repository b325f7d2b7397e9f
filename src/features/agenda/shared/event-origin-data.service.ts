import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { EntityModel } from '@core/store/model';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { ContactService } from '@repositories/contact/contact.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';

/** Where a meeting comes from: an event, a person or a group. */
export interface EventOriginData {
  readonly event: EventModel;
  /** Empty for a meeting that was not arranged in a chat. */
  readonly name: string;
  readonly photo?: string;
}

type Origin = Omit<EventOriginData, 'event'>;

@Injectable({ providedIn: 'root' })
export class EventOriginDataService {
  private readonly events = inject(EventService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(ProfileService);
  private readonly contacts = inject(ContactService);
  private readonly names = inject(ChatNameService);

  /** Undefined until it is known, and when there is none. */
  getOrigin(event: EventModel | undefined): Observable<EventOriginData | undefined> {
    if (!event?.isNormal()) return of(undefined);
    return this.originOf(event).pipe(map((origin) => origin && { event, ...origin }));
  }

  getOriginId(eventId: string): Observable<EventOriginData | undefined> {
    return this.events.eventModel(eventId, true).pipe(switchMap((event) => this.getOrigin(event)));
  }

  private originOf({ originKind, origin, orgId = '', speakers, creator }: EventModel): Observable<Origin | undefined> {
    switch (originKind) {
      case 'ORG':
        return combineLatest([this.organization(orgId), this.speakerPhoto(speakers)]).pipe(
          map(([organization, photo]) => organization && { ...organization, photo: photo ?? organization.photo }),
        );
      case 'STANDALONE':
        return known(this.contacts.contactModel(creator, true), ({ photo }) => ({ name: '', photo }));
      case 'PAIR':
      case 'GROUP':
        return origin ? this.chat(origin) : of(undefined);
      case 'MEET':
        return origin ? this.organization(origin.orgEventId().orgId) : of(undefined);
    }
  }

  private chat(chatId: ChatId): Observable<Origin | undefined> {
    return this.names
      .identity(chatId)
      .pipe(
        map(({ title, picture }) => (title ? { name: title, photo: picture && 'url' in picture ? picture.url : undefined } : undefined)),
      );
  }

  private organization(orgId: string): Observable<Origin | undefined> {
    return known(this.organizations.organizationModel(orgId, true), ({ name, logo }) => ({ name, photo: logo }));
  }

  /** Of the first speaker who has one. */
  private speakerPhoto(profileIds: readonly string[]): Observable<string | undefined> {
    return this.profiles
      .profileModelArray(profileIds, true)
      .pipe(map((profiles) => profiles.find((it) => it && !it.isDefaultPhoto)?.photo));
  }
}

function known<M extends EntityModel>(models: Observable<M | undefined>, read: (model: M) => Origin): Observable<Origin | undefined> {
  return models.pipe(map((model) => (model?.isNormal() ? read(model) : undefined)));
}
