/*
 * Serves the events themselves: their data, their texts, the code to join and a summary of what
 * they contain. `readable` decides who gets an event, and changes pass through it too, asking for
 * the source and thereby for an organiser. They end in `update`, which stores the event and
 * announces the change.
 */
import { orgCacheApi } from '../../src/repositories/org-cache/org-cache.api';
import { orgTextApi } from '../../src/repositories/org-text/org-text.api';
import { organizationApi, OrganizationJson } from '../../src/repositories/organization/organization.api';
import { changed, EntityRecord, present, readEach, rightsOf } from '../entities';
import { Caller, on, refuse } from '../protocol';

/** The event, if the caller may read it: published events are open to everybody, also before the login. */
function readable(caller: Caller, orgId: string, source = false) {
  const event = caller.world.event.get(orgId);
  if (!event) throw refuse('NOT_FOUND');
  const { isMember, isOrganiser } = rightsOf(caller, orgId);
  // For the source, being an organiser is all that counts, even if the event is public. Otherwise
  // it has to be public or the caller a member.
  if (source ? !isOrganiser : !event.isPublic && !isMember) throw refuse('FORBIDDEN');
  return event;
}

function show(caller: Caller, event: EntityRecord<OrganizationJson>, locale: string, source: boolean) {
  return { ...present(event, locale, source), iAmAdmin: rightsOf(caller, event.id).isOrganiser };
}

function update(caller: Caller, orgId: string, fields: object) {
  const event = changed(readable(caller, orgId, true), fields);
  caller.world.event.set(orgId, event);
  caller.backend.channels.tellAll({ type: 'ORG_CHANGE', data: { orgId } });
  return { org: show(caller, event, caller.account.locale, true) };
}

on(organizationApi.read, ['NONE'], ({ orgIdList, locale, source }, caller) => ({
  organizationById: readEach(orgIdList, (id) => show(caller, readable(caller, id, source), locale, source)),
}));

on(organizationApi.update, ['LOGIN'], ({ orgId, ...fields }, caller) => update(caller, orgId, fields));

on(organizationApi.updateCode, ['LOGIN'], ({ orgId, conferenceCode }, caller) => {
  // Called only for its refusals, which have to come before the codes are touched.
  readable(caller, orgId, true);
  const codes = caller.world.conferenceCode;
  // A code that nobody uses counts as the event's own, so only one held by another event is
  // refused.
  if ((codes.get(conferenceCode)?.orgId ?? orgId) !== orgId) return refuse('CODE_IN_USE');
  // An event has one code: the earlier one stops working. A Map allows deletion during the loop.
  for (const code of codes.values()) if (code.orgId === orgId) codes.delete(code.id);
  codes.set(conferenceCode, { id: conferenceCode, orgId });
  // No field changes, but the event gets stored again and the clients hear of it.
  return update(caller, orgId, {});
});

/** An invitation or a code also opens an event that is not public. */
on(organizationApi.readAuth, ['NONE'], ({ auth, locale }, caller) => {
  const { world, backend } = caller;
  // A code takes precedence over a hyperlink, and either over a plain `orgId`.
  const invitedTo = auth.conferenceCode
    ? world.conferenceCode.get(auth.conferenceCode)?.orgId
    : auth.hyperlink && backend.links.read(auth.hyperlink, 'ORG_INVITE').action.orgId;
  const event = world.event.get(invitedTo ?? auth.orgId ?? '');
  // Being invited is enough by itself; a plain `orgId` needs a public event or a member. Otherwise
  // the answer is empty, not an error.
  const isOpen = !!event && (!!invitedTo || event.isPublic || rightsOf(caller, event.id).isMember);
  return isOpen ? { organization: show(caller, event, locale, false) } : {};
});

on(orgTextApi.read, ['NONE'], ({ orgIdList, locale, source }, caller) => ({
  orgTextById: readEach(orgIdList, (id) => {
    const text = caller.world.orgText.get(id);
    if (!text) throw refuse('NOT_FOUND');
    if (source && !rightsOf(caller, id).isOrganiser) throw refuse('FORBIDDEN');
    return present(text, locale, source);
  }),
}));

on(orgCacheApi.read, ['NONE'], ({ orgId }, caller) => {
  const { mtime } = readable(caller, orgId);
  const { session, exhibitor } = caller.world;
  const inEvent = <R extends { readonly orgId: string }>(records: Map<string, R>) =>
    [...records.values()].filter((it) => it.orgId === orgId);
  // The empty list drops exhibitors of the other kind or without a country, and the Set removes
  // repeats: DE, FR, DE gives DE, FR.
  const countries = (isSponsor: boolean) => [
    ...new Set(inEvent(exhibitor).flatMap((it) => ((isSponsor ? it.sponsor : it.vendor) && it.country ? it.country : []))),
  ];
  const [exhibitorCountries, sponsorCountries] = [countries(false), countries(true)];
  return {
    orgCache: {
      orgId,
      mtime,
      hasLectures: inEvent(session).length > 0,
      hasSpeakers: inEvent(session).some(({ speakers }) => speakers?.length),
      hasSponsors: sponsorCountries.length > 0,
      hasExhibitors: exhibitorCountries.length > 0,
      exhibitorCountries,
      sponsorCountries,
    },
  };
});
