/*
 * Lets a user report a message, a post or a profile. The service takes the compound id that the
 * caller already holds, splits it into its parts and opens the matching screen with these as
 * positional arguments. The order of the arguments must therefore be that of the screen's route
 * state.
 */
import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { OrgPostId, OrgProfileId } from '@core/ids/org-ids';
import { plainArguments, routeState } from '../states/route-kind';
import { OrgPostRouteState, OrgProfileRouteState } from '../states/route-states';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const report = { title: $localize`:@@screens.report:Report` };

export const contentReportScreens = {
  blurb: new Screen(
    routeState(plainArguments('chatId', 'blurbId')),
    'content-report-lib.blurb',
    '/report/message/:chatId/:blurbId',
    report,
  ),
  post: new Screen(OrgPostRouteState, 'content-report-org-lib.post', '/report/post/:postId', report),
  profile: new Screen(OrgProfileRouteState, 'content-report-org-lib.profile', '/report/profile/:profileId', report),
};

@Injectable({ providedIn: 'root' })
export class ContentReportLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoReportBlurb({ chatId, blurbId }: ChatBlurbId): Promise<void> {
    // The chat id becomes a string because this route is built from plain arguments.
    return this.screens.open(contentReportScreens.blurb, `${chatId}`, blurbId);
  }

  gotoReportPost({ orgId, postId }: OrgPostId): Promise<void> {
    // The event's id goes first, although the path declared above names just the post.
    return this.screens.open(contentReportScreens.post, orgId, postId);
  }

  gotoReportProfile({ orgId, profileId }: OrgProfileId): Promise<void> {
    return this.screens.open(contentReportScreens.profile, orgId, profileId);
  }
}
