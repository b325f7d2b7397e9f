import { changed, localeOf, only, present, rightsOf } from './entities';
import { renderMarkdown } from './markdown';
import { Person, personId } from './people';
import { Caller, refuse } from './protocol';

/** How much of a person is sent: what lists show, what their page shows, or also what they and organisers edit. */
export type PersonLevel = 'list' | 'page' | 'source';

const listFields = [
  ...['profileId', 'accountId', 'mtime', 'isPhony', 'isRegistered', 'firstName', 'lastName', 'photo', 'isSpeaker', 'isLocalWhenHybrid'],
  ...['category', 'categories', 'keywords', 'seeking', 'jobTitleSource', 'companyNameSource'],
];
const organisersFields = ['note', 'speakerFormUrl', 'speakerFormStatus', 'emailLog'];
const sourceFields = ['email', 'locale', 'isHighlight', 'isPublished', 'isPhotoLocked', ...organisersFields];

/** Everybody in the event sees each other; visitors without an account see the speakers. Drafts are for organisers. */
export function maySee(caller: Caller, { orgId, profileId, isPublished, isSpeaker }: Person): boolean {
  const { isMember, isOrganiser } = rightsOf(caller, orgId);
  const { accountId, sub, orgId: visited } = caller.claims ?? {};
  if (isOrganiser || accountId === profileId) return true;
  return !!isPublished && (isMember || (!!isSpeaker && sub === 'anon' && visited === orgId));
}

export function mayEdit(caller: Caller, { orgId, profileId }: Person): boolean {
  return caller.claims?.accountId === profileId || rightsOf(caller, orgId).isOrganiser;
}

export function findPerson(caller: Caller, orgId: string, profileId: string): Person {
  const person = caller.world.person.get(personId(orgId, profileId));
  if (!person) throw refuse('NOT_FOUND');
  if (!maySee(caller, person)) throw refuse('FORBIDDEN');
  return person;
}

export function showPerson(caller: Caller, { ratings = {}, ...person }: Person, level: PersonLevel) {
  const hidden = rightsOf(caller, person.orgId).isOrganiser ? [] : organisersFields;
  const isSent = {
    list: (field: string) => listFields.includes(field),
    page: (field: string) => !sourceFields.includes(field),
    source: (field: string) => !hidden.includes(field),
  }[level];
  const isSource = level === 'source';
  const shown = present(only(person, isSent), localeOf(caller), isSource);
  if (level === 'list') return shown;

  const own = ratings[caller.claims?.accountId ?? ''];
  const scores = Object.values(ratings);
  const isPublic = caller.world.event.get(person.orgId)?.isSpeakerRatingPublic;
  return {
    tickets: [],
    ...(isSource && { isPublished: false }),
    ...shown,
    textHtml: renderMarkdown(shown.text),
    bioHtml: renderMarkdown(shown.bio),
    rating: {
      own: own === undefined ? null : { score: own },
      pub: isPublic && scores.length ? { score: scores.reduce((a, b) => a + b) / scores.length, count: scores.length } : null,
    },
  };
}

/** Keeps a change, tells everybody of it, and answers the person to who made it. */
export function changePerson(caller: Caller, person: Person, fields: object) {
  const { id, orgId, profileId, accountId } = person;
  const saved = { ...changed(person, fields), id, orgId, profileId, accountId };
  caller.world.person.set(id, saved);
  caller.backend.channels.tellAll({ type: 'PROFILE_CHANGE', data: { orgId, profileId } });
  return { profile: showPerson(caller, saved, mayEdit(caller, saved) ? 'source' : 'page') };
}

export function removePerson({ world, backend }: Caller, { id, orgId, profileId, accountId }: Person): object {
  world.person.delete(id);
  backend.channels.tellAll({ type: 'PROFILE_CHANGE', data: { orgId, profileId } });
  if (accountId) backend.channels.tell(accountId, { type: 'FILOFAX_CHANGE', data: {} });
  return {};
}

/** The picture after a change that may name an uploaded file. */
export function photoOf({ photo, deletePhoto }: { readonly photo?: string | null; readonly deletePhoto?: boolean }) {
  // No call uploads files yet, so that nobody knows the id of one.
  if (photo) throw refuse('NOT_FOUND');
  return deletePhoto ? { photo: null } : {};
}
