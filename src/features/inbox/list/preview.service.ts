import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { unescapeHtml } from '@core/values/escape-html';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { BlurbPreviewModel } from '@repositories/chat/chat-model';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { combineLatest, map, type Observable, of } from 'rxjs';
import { previewAccounts, previewHtml } from './preview-text';

/** A part of the line. */
export interface PreviewRun {
  readonly text: string;
  readonly isBold: boolean;
}

/** The line about a chat's latest message, for the rows of the inbox. */
@Injectable({ providedIn: 'root' })
export class BlurbPreviewContentService {
  private readonly contacts = inject(ContactService);
  private readonly events = inject(EventService);
  private readonly ownId = inject(LoginService).accountId();

  /** Emits again when the names in it become known. */
  preview(latest: BlurbPreviewModel): Observable<readonly PreviewRun[]> {
    const eventId = latest.blurbType === BlurbType.PAIR_EVENT_REMINDER && latest.eventId;
    return combineLatest({
      contacts: this.contacts.contactMap(previewAccounts(latest), true),
      event: eventId ? this.events.eventModel(eventId, true) : of(undefined),
    }).pipe(
      map(({ contacts, event }) =>
        runsOf(previewHtml(latest, { contacts, ownId: this.ownId, event: event?.isNormal() ? event : undefined })),
      ),
    );
  }
}

/** The lines have no other markup than bold names. Rows show text, as sanitising HTML would take most of their time. */
function runsOf(html: string): readonly PreviewRun[] {
  return html.split(/<\/?b>/).map((part, i) => ({ text: unescapeHtml(part), isBold: i % 2 === 1 }));
}
