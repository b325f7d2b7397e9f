import type { RouteParams } from '@navigation/states/route-state';
import type { ReportedContent } from '@repositories/content-report/content-report.api';

/** What the parameters of a report's URL name. */
export function reportedContent({ chatId, blurbId, orgId, postId, profileId }: Partial<RouteParams>): ReportedContent {
  if (chatId && blurbId) return { chatId, blurbId };
  if (orgId && postId) return { orgId, postId };
  if (orgId && profileId) return { orgId, profileId };
  throw new Error('the URL names nothing to report');
}
