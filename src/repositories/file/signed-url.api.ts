import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

export interface SignedFileJson {
  readonly file: {
    readonly filename: string;
    /** Works until `expires`, for everybody who has it. */
    readonly url: string;
  };
  /** In milliseconds. */
  readonly expires?: number | null;
}

/** Addresses of files that only some people may read. */
export const signedUrlApi = {
  file: call<{ readonly fileId: string }, SignedFileJson>()({
    url: '/api/v1/file/url',
    log: 'Signed file url',
    reasonEnum: reasonEnum('FileUrlReason'),
    payload: ['file'],
  }),
  orgFile: call<{ readonly orgId: string; readonly fileId: string }, SignedFileJson>()({
    url: '/api/v1/file/org/url',
    log: 'Signed org file url',
    reasonEnum: reasonEnum('OrgFileUrlReason'),
    payload: ['file'],
  }),
  profileFile: call<{ readonly profileId: string; readonly fileId: string }, SignedFileJson>()({
    url: '/api/v1/file/profile/url',
    log: 'Signed profile file url',
    reasonEnum: reasonEnum('ProfileFileUrlReason'),
    payload: ['file'],
  }),
  /** The file with which an exhibitor has answered an organiser's question. */
  vendorAnswer: call<{ readonly orgId: string; readonly vendorId: string; readonly customId: string }, SignedFileJson>()({
    url: '/api/v1/vendor/url',
    log: 'Signed vendor file url',
    reasonEnum: reasonEnum('FileUrlVendorReason'),
    payload: ['file'],
  }),
  /** What the author of a proposal has uploaded. */
  proposal: call<{ readonly orgId: string; readonly proposalId: string; readonly customId: string }, SignedFileJson>()({
    url: '/api/v1/proposal/url',
    log: 'Get url for proposal file',
    reasonEnum: reasonEnum('FileUrlProposalReason'),
    payload: ['file'],
  }),
  /** The attachment of a chat message. */
  blurb: call<{ readonly chatId: string; readonly blurbId: string }, SignedFileJson>()({
    url: '/api/v1/file/url-blurb',
    log: 'Signed blurb file url',
    reasonEnum: reasonEnum('BlurbFileUrlReason'),
    payload: ['file'],
  }),
  /** A token by which an event's page of another service knows the user. */
  createExternalJwt: call<
    { readonly orgId: string; readonly clientId: string },
    { readonly jwt: string; /** In milliseconds. */ readonly expires: number }
  >()({
    url: '/api/v1/ext/jwt/create',
    log: 'Create external json web token',
    reasonEnum: reasonEnum('CreateExternalJwtReason'),
    payload: ['jwt', 'expires'],
  }),
};
