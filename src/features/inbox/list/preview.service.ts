import { inject, Injectable } from '@angular/core';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { BlurbPreviewModel } from '@repositories/chat/chat-model';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { combineLatest, map, type Observable, of } from 'rxjs';
import { previewAccounts, previewHtml } from './preview-text';

/** The line about a chat's latest message, for the rows of the inbox. */
@Injectable({ providedIn: 'root' })
export class BlurbPreviewContentService {
  private readonly contacts = inject(ContactService);
  private readonly events = inject(EventService);

  /** As HTML. Emits again when the names in it become known. */
  html(latest: BlurbPreviewModel): Observable<string> {
    const eventId = latest.blurbType === BlurbType.PAIR_EVENT_REMINDER && latest.eventId;
    return combineLatest({
      contacts: this.contacts.contactMap(previewAccounts(latest), true),
      event: eventId ? this.events.eventModel(eventId, true) : of(undefined),
    }).pipe(map(({ contacts, event }) => previewHtml(latest, { contacts, event: event?.isNormal() ? event : undefined })));
  }
}
