import { InjectionToken } from '@angular/core';

/** How somebody gets into an event: without `orgId` by a join code, otherwise by the e-mail address of a ticket or subscription. */
export interface AccessWay {
  readonly orgId?: string;
  /** For visitors without an account: the configuration that let them look around in the event. */
  readonly configId?: string;
  /** A join code to search for at once. */
  readonly conferenceCode?: string;
}

export interface AccessDialog {
  open(way: AccessWay): void | Promise<void>;
}

export const ACCESS_DIALOG = new InjectionToken<AccessDialog>('ACCESS_DIALOG');
