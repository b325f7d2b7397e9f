import type { Columns } from '../../records/columns';
import type { SpeakerChanges } from '../../../src/repositories/org-profile/org-profile.api';
import { recordsIn } from '../../records/entities';
import { finder, openSheet, sheetTexts } from '../../records/sheet';
import { sheetFaults } from '../../records/sheet-faults';
import type { Caller } from '../../server/protocol';
import type { World } from '../../world';
import { isAddress } from '../accounts/accounts';
import { publicUrl } from '../../records/files';
import { fullName, type Person, portraitUrl } from './people.data';

/** The columns of exported speakers, which can be imported again. */
export function speakerColumns(caller: Caller, orgId: string) {
  const { cellOf } = sheetTexts(caller, orgId);
  return {
    ID: ({ profileId }) => profileId,
    'First name': ({ firstName }) => firstName,
    'Last name': ({ lastName }) => lastName,
    'E-mail': ({ email }) => email,
    'Job title': ({ jobTitleSource }) => cellOf(jobTitleSource),
    Company: ({ companyNameSource }) => cellOf(companyNameSource),
    Location: ({ locationSource }) => cellOf(locationSource),
    Biography: ({ bioSource }) => cellOf(bioSource),
    Website: ({ website }) => website,
    Photo: ({ photo }) => photo,
    Published: ({ isPublished }) => !!isPublished,
  } satisfies Columns<Person>;
}

/**
 * What an imported sheet changes. A row is about the person with its id or e-mail address, or else the speaker with its name, and any other
 * about a new speaker. What the sheet has no column for stays as it is.
 */
export async function readSpeakers(caller: Caller, orgId: string, file: string) {
  const { world } = caller;
  const { changed } = sheetTexts(caller, orgId);
  const columns = Object.keys(speakerColumns(caller, orgId)) as (keyof ReturnType<typeof speakerColumns>)[];
  const sheet = await openSheet(caller, file, columns);
  const people = recordsIn(world.person, orgId);
  const byId = finder(people, (it) => [it.profileId]);
  const byEmail = finder(people, (it) => [it.email]);
  const speakers = people.filter(({ isSpeaker }) => isSpeaker);
  const byName = finder(speakers, (it) => [fullName(it)]);

  return sheet.changes((row) => {
    const { ID, 'First name': firstName, 'Last name': lastName, Photo, Website: website } = row.cells;
    const email = row.cells['E-mail']?.toLowerCase();
    const name = fullName({ firstName, lastName });
    const namesakes = byName(name);
    // Who has another address is somebody else of that name.
    const alike = [namesakes.filter((it) => !it.email), email ? [] : namesakes];
    const held = row.recordOf(email || name, byId(ID), byEmail(email), ...alike);
    const hasAccount = !!held && !held.isPhony;

    const isNamed = [firstName ?? held?.firstName, lastName ?? held?.lastName].some(Boolean);
    if (!isNamed) row.missing('First name');
    if (email && !isAddress(email)) row.wrong(sheetFaults.noAddress(email));
    else if (email && hasAccount && email !== held.email?.toLowerCase()) row.wrong(sheetFaults.ownAddress(held.email ?? ''));
    if (Photo && Photo !== held?.photo && !isPicture(world, Photo)) row.wrong(sheetFaults.noPhoto(Photo), 'PHOTO_NOT_FOUND');
    const fields = row.fields<SpeakerChanges>({
      'First name': { firstName },
      'Last name': { lastName },
      'E-mail': { email: hasAccount ? undefined : email },
      'Job title': { jobTitle: changed(held?.jobTitleSource, row.cells['Job title']) },
      Company: { companyName: changed(held?.companyNameSource, row.cells.Company) },
      Location: { location: changed(held?.locationSource, row.cells.Location) },
      Biography: { bio: changed(held?.bioSource, row.cells.Biography) },
      Website: { website },
      Photo: { photo: Photo || undefined }, // it may have been added in the form
      Published: { isPublished: row.isTrue('Published') },
    });
    return { held, fields: { ...fields, isSpeaker: true } };
  });
}

/** Whether the address is that of a portrait of the sample, or of an upload that everybody may see. */
function isPicture({ file }: World, url: string): boolean {
  return url === portraitUrl(url.split('/').at(-2) ?? '') || [...file.values()].some((it) => it.isPublic && publicUrl(it) === url);
}
