import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** A message to all participants of an event, which the backend delivers in the background. */
export interface AnnouncementProgress {
  readonly orgId: string;
  readonly blurbId: string;
  readonly mtime: number;
  /** How many participants have it so far. */
  readonly numSent: number;
  readonly isComplete: boolean;
}

/** For organisers. */
export const announcementApi = {
  add: call<
    { readonly orgId: string; readonly blurbType: 'TEXT'; readonly preview: string; readonly fulltext: null },
    { readonly blurbId: string }
  >()({
    url: '/api/v1/org/announcement/add',
    log: 'Add announcement',
    reasonEnum: reasonEnum('AddAnnouncementReason'),
    skipRetry: true,
    payload: ['blurbId'],
  }),
  progress: call<{ readonly orgId: string; readonly blurbId: string }, { readonly progress: AnnouncementProgress }>()({
    url: '/api/v1/org/announcement/progress',
    log: 'Read announcement progress',
    reasonEnum: reasonEnum('AnnouncementProgressReason'),
    payload: ['progress'],
    isBackground: true,
  }),
};
