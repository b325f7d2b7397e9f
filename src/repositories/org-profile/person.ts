import { inject } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { LoginService } from '@core/session/login.service';
import { searchText } from '@core/values/search-text';
import { fileAddress } from '../json-fields';

/** What the backend says of every person, in an event or outside of any. */
export interface PersonJson {
  readonly profileId: string;
  readonly mtime: number;
  /** Missing for people without an account of their own. */
  readonly accountId?: string | null;
  readonly firstName?: string;
  readonly lastName?: string;
  /** The URL of the person's own picture. */
  readonly photo?: string | null;
  /** Organisers have entered this person, who has no account. */
  readonly isPhony?: boolean;
  readonly isRegistered?: boolean;
}

/** The fields of a person. Needs an injection context, as an entity's field functions have: it looks up who is logged in. */
export function readPerson(json: PersonJson, profileId: string) {
  const { accountId, firstName = '', lastName = '', isPhony = false, isRegistered = false } = json;
  const login = inject(LoginService);
  const isMyself = !!login.jwt && login.profileId() === profileId;
  const name = fullName(firstName, lastName);
  return {
    profileId,
    accountId: accountId || undefined,
    firstName,
    lastName,
    /** Empty only for a record that is not there. */
    fullName: name || (json.mtime ? $localize`:@@chat_lib.somebody:Somebody` : ''),
    isMyself,
    isPhony,
    isRegistered,
    /** In full size; lists load smaller versions. */
    photo: personPhoto(json, isMyself),
    isDefaultPhoto: !json.photo,
  };
}

/** The URL of the person's own picture, or of a placeholder. Call it in an injection context, like `readPerson`. */
export function personPhoto(
  { photo, accountId, isRegistered }: Pick<PersonJson, 'photo' | 'accountId' | 'isRegistered'>,
  isMyself: boolean,
) {
  if (photo) return fileAddress(photo)!;
  if (isMyself) return 'people/myself.svg';
  return isRegistered && accountId ? inject(AbsoluteUrlService).uriFor(`/api/v1/avatar/${accountId}`) : 'people/anybody.svg';
}

export function fullName(firstName: string, lastName: string): string {
  return [firstName, lastName].filter(Boolean).join(' ');
}

/** "Harbour Pilot, Quayline" */
export function jobLine(jobTitle: string, companyName: string): string {
  return [jobTitle, companyName].filter(Boolean).join(', ');
}

/** By last name; people without one by their first name. The id keeps namesakes apart. */
export function personSortKey(firstName: string, lastName: string, id: string): string {
  return searchText([lastName, firstName, id].filter(Boolean).join(' '));
}

export function byPersonSortKey(a: { readonly sortProperty: string }, b: { readonly sortProperty: string }): number {
  if (a.sortProperty === b.sortProperty) return 0;
  return a.sortProperty < b.sortProperty ? -1 : 1;
}
