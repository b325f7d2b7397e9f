import { filofaxApi, type FilofaxJson } from '../../../src/repositories/filofax/filofax.api';
import { belongsTo } from '../../records/event-access';
import { type Caller, on } from '../../server/protocol';

function filofaxOf(caller: Caller): FilofaxJson {
  const { account, world } = caller;
  const { organizations = [], agencies = [] } = account.pins ?? {};
  return {
    organizations: [...world.event.keys()].filter((id) => belongsTo(caller, id)),
    agencies: [...world.agency.values()].flatMap(({ id, admins }) => (admins.includes(account.id) ? id : [])),
    groups: [...world.group.values()].flatMap(({ id, members }) => (members.includes(account.id) ? id : [])),
    events: [...world.meeting.values()].flatMap(({ id, rsvp }) => (account.id in rsvp ? id : [])),
    pinnedOrganizations: organizations,
    pinnedAgencies: agencies,
  };
}

on(filofaxApi.read, ['LOGIN'], (_, caller) => filofaxOf(caller));

on(filofaxApi.update, ['LOGIN'], (changes, caller) => {
  const { account, world, backend } = caller;
  const change = (kind: keyof typeof changes) => {
    const { add = [], remove = [] } = changes[kind] ?? {};
    return [...new Set([...(account.pins?.[kind] ?? []), ...add])].filter((id) => !remove.includes(id));
  };
  world.account.set(account.id, { ...account, pins: { organizations: change('organizations'), agencies: change('agencies') } });
  backend.channels.tell(account.id, { type: 'FILOFAX_CHANGE', data: {} });
  return filofaxOf(caller);
});
