import type { LeadListOptions, VisitorListOptions } from '../../../src/core/files/vendor-export.api';
import { MINUTE } from '../../../src/core/time/time-units';
import { localeOf, present } from '../../records/present';
import { Caller, refuse } from '../../server/protocol';
import { partsOf } from '../chats/chat-access';
import type { Export } from '../exports/exports';
import { Cell, spreadsheet } from '../exports/spreadsheet';
import { type Person, personId } from '../people/people.data';
import { editable } from './exhibitor-access';
import { chatsOf, leadsOf, viewsOf, visitorsByDay } from './visitors';

/** Who may be contacted. With `chat`, those to whom the given member of the staff has written for the exhibitor. */
export const leadList: Export<LeadListOptions> = (caller, orgId, { vendorId = '', profileId, chat, profile }, format) => {
  const exhibitor = editable(caller, orgId, vendorId);
  const chats = chat ? chatsOf(caller.world, exhibitor) : [];
  const written = chats
    .filter(({ messages }) => messages.some(({ accountId }) => accountId === profileId))
    .map(({ id }) => partsOf(id).ids[2]);
  const asked = profile ? leadsOf(exhibitor) : [];
  return spreadsheet('leads', people(caller, orgId, [...asked, ...written]), contactColumns, format);
};

export const visitorList: Export<VisitorListOptions> = (caller, orgId, { vendorId = '', type }, format) => {
  const exhibitor = editable(caller, orgId, vendorId);
  const { isAggregatedAnalyticsEnabled, isPersonalizedAnalyticsEnabled } = exhibitor.quota?.dashboardV2 ?? {};
  if (type === 'AGGREGATED' ? !isAggregatedAnalyticsEnabled : !isPersonalizedAnalyticsEnabled) throw refuse('FORBIDDEN');
  if (type === 'AGGREGATED') {
    const columns = { Day: ({ day }: Visits) => day.toString(), Visitors: ({ visitors }: Visits) => visitors };
    return spreadsheet('visitors', visitorsByDay(caller.world, exhibitor), columns, format);
  }
  const views = viewsOf(caller.world, exhibitor);
  const minutes = ({ profileId }: Person) =>
    Math.ceil(views.reduce((sum, view) => (view.profileId === profileId ? sum + view.duration : sum), 0) / MINUTE);
  const visitors = people(
    caller,
    orgId,
    views.flatMap(({ profileId }) => profileId ?? []),
  );
  return spreadsheet('visitors', visitors, { ...nameColumns, Minutes: minutes }, format);
};

type Visits = ReturnType<typeof visitorsByDay>[number];

const nameColumns: Readonly<Record<string, (person: Person) => Cell>> = {
  'First name': ({ firstName }) => firstName,
  'Last name': ({ lastName }) => lastName,
  'Job title': ({ jobTitle }) => jobTitle,
  Company: ({ companyName }) => companyName,
};
const contactColumns = { ...nameColumns, 'E-mail': ({ email }: Person) => email };

function people(caller: Caller, orgId: string, profileIds: readonly string[]): readonly Person[] {
  return [...new Set(profileIds)].flatMap((profileId) => {
    const person = caller.world.person.get(personId(orgId, profileId));
    return person ? present(person, localeOf(caller), false) : [];
  });
}
