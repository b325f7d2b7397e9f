import { InjectionToken } from '@angular/core';

export interface Attendance {
  /** Whether the user attends the event on site. */
  isLocal(orgId: string): Promise<boolean>;
}

export const ATTENDANCE = new InjectionToken<Attendance>('ATTENDANCE');
