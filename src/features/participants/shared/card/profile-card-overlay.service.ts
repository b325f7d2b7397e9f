import { Injectable } from '@angular/core';
import type { OrgEventId, OrgProfileId } from '@core/ids/org-ids';

export interface ProfileCardRequest {
  readonly person: OrgProfileId | { readonly accountId: string };
  /** The session whose attendee this is. */
  readonly orgEventId?: OrgEventId;
  /** The link or button with the photo. */
  readonly host: HTMLElement;
  readonly photo: Element;
  /** The card takes the focus. */
  readonly takesFocus: boolean;
}

/** Shows the card of a person beside their photo, one at a time. */
@Injectable({ providedIn: 'root' })
export class ProfileCardOverlayService {
  private host?: HTMLElement;

  open({ host }: ProfileCardRequest): void {
    this.host = host;
  }

  /** Does nothing if the open card belongs to another photo. */
  close(host: HTMLElement): void {
    if (host === this.host) this.host = undefined;
  }
}
