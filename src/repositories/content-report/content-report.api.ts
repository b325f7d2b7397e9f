import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** What is wrong with reported content. */
export const Violation = stringEnum('Violation', ['SPAM', 'INSULT', 'THREAT', 'SEXUAL', 'FRAUD', 'OTHER']);
export type Violation = EnumValue<typeof Violation>;

/** A message of a chat, a post, or a person's profile. */
export type ReportedContent =
  | { readonly chatId: string; readonly blurbId: string }
  | { readonly orgId: string; readonly postId: string }
  | { readonly orgId: string; readonly profileId: string };

export const contentReportApi = {
  /** Tells the operators of something that should not stand there. */
  add: call<{
    readonly content: ReportedContent;
    readonly violation: ReturnType<typeof Violation.toJson>;
    /** What the user says about it; may be empty. */
    readonly message: string;
  }>()({
    url: '/api/v1/content-report/add',
    log: 'Report content',
    reasonEnum: reasonEnum('AddContentReportReason'),
    skipRetry: true,
  }),
};
