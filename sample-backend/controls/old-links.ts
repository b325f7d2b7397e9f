/*
 * Builds pairs of an address and an explanation for the table of older links on the overview page.
 * Most addresses are fixed text with ids of sample records, such as `ben` or `meeting0`. Those
 * with a password or a validation link are made anew on each call, since they depend on the
 * backend's links.
 */
import type { Backend } from '../server/backend';

/** Links as they stood in older e-mails, and what each does: first those that need no more than a login as Anna. */
export function oldLinks({ links }: Backend): readonly (readonly [string, string])[] {
  // A function, because each of the two addresses below that log Anna in needs a password of its
  // own: opening one must not use up the other.
  const password = () => links.makePassword('anna');
  // Goes into the `validate` parameter of an address below, next to the same e-mail.
  const invited = links.make({ actionType: 'EMAIL_VALIDATION', email: 'anna@work.test' });
  const request = { state: 'sample', responseType: 'code', clientId: 'sample', redirectUrl: '/sample/client', scope: 'EMAIL PROFILE' };
  // The request travels as one path segment. The base64url alphabet has no slash, plus or padding,
  // which would need escaping there.
  const consent = Buffer.from(JSON.stringify(request)).toString('base64url');
  // The overview escapes the addresses, which may therefore contain a plain `&`, but inserts the
  // explanations as HTML.
  return [
    ['/link/anna/HOME/', 'opens the first screen. LOGIN does the same.'],
    ['/link/anna/PAIR_CHAT/ben', 'opens the chat with Ben.'],
    ['/link/anna/EVENT_CHAT/meeting0', 'opens the chat of a meeting.'],
    [
      '/link/anna/EVENT_INVITATION/meeting0',
      'shows a meeting, as do EVENT_ACTION, …_CANCEL, …_LEAVE, …_REJECT, …_RSVP, …_STATUS and VIDEO_CALL.',
    ],
    ['/link/anna/EVENT_RSVP_YES/meeting0', 'accepts a meeting, after a question. There are also EVENT_RSVP_MAYBE and EVENT_RSVP_NO.'],
    ['/link/anna/BLOCK/ben', 'blocks Ben, after a question.'],
    ['/link/anna/SUBSCRIPTION/', 'opens the settings of the account, as do FREE_TRIAL, EMAIL_VALID and EMAIL_ALIAS.'],
    ['/link/any/JOIN_ORG/summit', 'leads into the Harbour Summit, or to its questions. JOIN_ORG_ACCOUNT does so for one account.'],
    ['/link/any/JOIN_ORG/expo?conferenceCode=EXPO', 'joins the Sample Expo, also for newcomers.'],
    [`/link/any/OAUTH2_REQUEST/${consent}`, 'lets another site ask for access to the account.'],
    ['/link/any/WHITELABEL_LOGIN/quayside', 'opens the sign-in page of an agency, without a login.'],
    ['/link/ben/PAIR_CHAT/anna?email=ben@sample.test', 'is for Ben. Anna is asked whether to log out.'],
    [`/link-auth/anna/${password()}/PAIR_CHAT/ben?email=anna@sample.test`, 'logs Anna in, once, and opens the chat with Ben.'],
    [
      `/link-auth/anna/${password()}/HOME/?email=anna@work.test&validate=${invited}`,
      'was sent to another address of Anna, who chooses which one her contacts see.',
    ],
    ['/link-auth/anna/used/HOME/?email=anna@sample.test', 'has a wrong password, and offers a new login link.'],
    ['/#/app/ngx/org/expo/program/list', 'is a bookmark of an older version.'],
    ['/#/accept-event/meeting0', 'is another: the page on which a meeting was accepted.'],
  ];
}
