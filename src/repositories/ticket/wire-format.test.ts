import { get, orgId, wireFormat } from '../wire-format.testing';
import { TicketAccessService } from './ticket-access.service';

const orgAccess = { accessType: 'CONFERENCE_CODE', conferenceCode: 'EXPO' } as const;

wireFormat([
  [
    '/api/v1/org/ticket/find-no-auth',
    () => get(TicketAccessService).find({ text: 'T1', orgId, authLink: 'link' }),
    { text: 'T1', orgId, authLink: 'link', onlyValidated: false, limit: 50 },
  ],
  ['/api/v1/org/ticket/hyperlink/create-no-auth', () => get(TicketAccessService).createHyperlink(orgId, orgAccess), { orgId, orgAccess }],
]);
