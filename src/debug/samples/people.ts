/*
 * Defines the fixed set of people whom the other samples refer to, and turns a contact into a
 * profile. Ids are derived from the names given here, so renaming somebody changes their account
 * and profile ids everywhere.
 */
import type { ContactJson } from '@repositories/contact/contact.api';
import type { PersonJson } from '@repositories/org-profile/person';

/**
 * The name Host becomes the id accountHost and, in lower case, the start of the email. Without a
 * photo the field is undefined.
 */
function contact(name: string, firstName: string, lastName: string, photo?: string): ContactJson {
  return { accountId: `account${name}`, firstName, lastName, email: `${name.toLowerCase()}@debug.example`, photo, isRegistered: true };
}

/** The people of the other samples. */
export const people = {
  speaker: contact('Speaker', 'Selma', 'Varga'),
  host: contact('Host', 'Harriet', 'Lindqvist', 'people/anybody.svg'),
  companion: contact('Companion', 'Corin', 'Abara'),
  guest: contact('Guest', 'Gideon', 'Moss'),
  assistant: contact('Assistant', 'Aiko', 'Brandt'),
  opponent: contact('Opponent', 'Olga', 'Penn'),
  officer: contact('Officer', 'Osman', ' Reed'), // as it comes from some lists of guests
  bystander: contact('Bystander', 'Bea', 'Tennant'),
  noName: contact('NoName', '', ''),
};

/**
 * Adds Prf to the account id, as in accountSpeakerPrf. The email isn't carried over.
 */
export function profileOf({ accountId, firstName, lastName, photo, isRegistered }: ContactJson): PersonJson {
  return { profileId: `${accountId}Prf`, mtime: 1, accountId, firstName, lastName, photo, isRegistered };
}
