import type { HyperlinkAction } from '../../../src/core/hyperlinks/hyperlink.api';
import { averageRating } from '../../records/average-rating';
import { recordIn, recordsIn } from '../../records/entities';
import { memberId, personId, profileIdOf, rightsOf } from '../../records/event-access';
import { isSeenByOwn } from '../exhibitors/exhibitor-access';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { renderMarkdown } from '../../records/markdown';
import { withPictures } from '../../records/media';
import { isNamesake } from './entered-speakers';
import { matchScore } from './match-score';
import type { Person } from './people.data';
import { changed, only, present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';

/** How much of a person is sent: what lists show, what their page shows, or also what they and organisers edit. */
type PersonLevel = 'list' | 'page' | 'source';

const listFields = [
  ...['profileId', 'accountId', 'mtime', 'isPhony', 'isRegistered', 'firstName', 'lastName', 'photo', 'isSpeaker', 'isLocalWhenHybrid'],
  ...['category', 'categories', 'keywords', 'seeking', 'jobTitleSource', 'companyNameSource'],
];
const organisersFields = ['note', 'speakerFormUrl', 'speakerFormStatus', 'emailLog', 'extId', 'vendors'];
const sourceFields = ['email', 'locale', 'isHighlight', 'isPublished', 'isPhotoLocked', ...organisersFields];

/**
 * Everybody in the event sees each other; visitors see the speakers, and who edits an exhibitor sees its staff and visitors. Drafts are for
 * organisers. Newcomers see the speakers of their own name, as they may be them.
 */
export function maySee(caller: Caller, person: Person): boolean {
  const { orgId, profileId, isPublished, isSpeaker } = person;
  const { isMember, isOrganiser, isVisitor } = rightsOf(caller, orgId);
  if (isOrganiser || profileIdOf(caller.claims?.accountId ?? '') === profileId) return true;
  return !!isPublished && (isMember || (!!isSpeaker && isVisitor) || isSeenByOwn(caller, orgId, profileId) || isNamesake(caller, person));
}

export function findPerson(caller: Caller, orgId: string, profileId: string): Person {
  const person = recordIn(caller.world.person, orgId, personId(orgId, profileId));
  if (!maySee(caller, person)) throw refuse('FORBIDDEN');
  return person;
}

/** Finds a person who shares an event with the caller. */
export function findFellow(caller: Caller, profileId: string): Person | undefined {
  return findInEvents(caller, profileId).at(0);
}

/** A person as they appear in each event that they share with the caller. */
export function findInEvents(caller: Caller, profileId: string): readonly Person[] {
  const people = [...caller.world.event.keys()].flatMap((orgId) => caller.world.person.get(personId(orgId, profileId)) ?? []);
  return people.filter((it) => maySee(caller, it));
}

/** In their form, speakers introduce themselves to the event. */
export function speakerForm(orgId: string): HyperlinkAction {
  return { actionType: 'ORG', orgId, actionTarget: 'ONBOARD' };
}

/** For organisers, who pass it on. It names no addressee: opening it must not prove that somebody owns an e-mail address. */
export function speakerFormUrl({ links, url }: Caller['backend'], orgId: string): string {
  return `${url}/#/action/${links.make(speakerForm(orgId), { id: 'speaker-form' })}`;
}

export function showPerson(caller: Caller, { ratings = {}, claimedBy: _, ...person }: Person, level: PersonLevel) {
  const { isOrganiser } = rightsOf(caller, person.orgId);
  const hidden = isOrganiser ? [] : organisersFields;
  const isSent = {
    list: (field: string) => listFields.includes(field),
    page: (field: string) => !sourceFields.includes(field),
    source: (field: string) => !hidden.includes(field),
  }[level];
  const isSource = level === 'source';
  const categories = person.categories ?? (person.category ? [person.category] : []);
  const shown = present(only({ ...person, categories }, isSent), caller, isSource, person.orgId);
  if (level === 'list') return shown;

  const accountId = caller.claims?.accountId ?? '';
  const own = ratings[accountId];
  const viewer = caller.world.person.get(memberId(person.orgId, accountId));
  const seesRating = (isSource && isOrganiser) || caller.world.event.get(person.orgId)?.isSpeakerRatingPublic;
  const staffOf = (it: Exhibitor) => it.staff?.includes(person.profileId);
  return {
    tickets: [],
    ...(viewer && { score: matchScore(viewer, person) }),
    ...(isSource && { isPublished: false }),
    ...shown,
    ...(isSource &&
      isOrganiser && {
        vendors: recordsIn(caller.world.exhibitor, person.orgId)
          .filter(staffOf)
          .map((it) => it.vendorId),
        ...(person.isSpeaker && { speakerFormUrl: speakerFormUrl(caller.backend, person.orgId) }),
      }),
    textHtml: renderMarkdown(shown.text),
    bioHtml: renderMarkdown(shown.bio),
    rating: {
      own: own === undefined ? null : { score: own },
      pub: (seesRating && averageRating(Object.values(ratings))) || null,
    },
  };
}

interface Categories {
  readonly category?: string | null;
  readonly categories?: readonly string[];
}

/** The first of a person's categories is the one that lists show and filter by. */
function withCategories(fields: Categories): object {
  if (fields.categories) return { ...fields, category: fields.categories[0] };
  return fields.category === undefined ? fields : { ...fields, categories: undefined };
}

/** Saves a change, and returns the person as the caller may see them. */
export function changePerson(caller: Caller, person: Person, fields: object) {
  const { profileId, accountId } = person;
  const saved = changed(person, { ...withCategories(fields), profileId, accountId });
  caller.backend.save('person', saved);
  return { profile: showPerson(caller, saved, rightsOf(caller, saved.orgId).isOrganiser ? 'source' : 'page') };
}

/** The picture after a change that may name an uploaded file. */
export function photoOf(caller: Caller, { photo, deletePhoto }: { readonly photo?: string | null; readonly deletePhoto?: boolean }) {
  return deletePhoto ? { photo: null } : photo ? withPictures(caller, { photo }, 'photo') : {};
}
