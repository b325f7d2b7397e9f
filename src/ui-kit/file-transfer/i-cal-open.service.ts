import { Injectable } from '@angular/core';

/** Hands calendar files to the user's calendar program. Each method tells the user when it fails. */
@Injectable({ providedIn: 'root' })
export class ICalOpenService {
  /** One session or meeting. */
  openEvent(_eventId: string): Promise<void> {
    return Promise.reject(new Error('not built yet'));
  }

  /** The whole programme of an event. */
  openOrg(_orgId: string, _hyperlink?: { readonly token: string }): Promise<void> {
    return Promise.reject(new Error('not built yet'));
  }
}
