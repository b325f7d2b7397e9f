import { recordsIn } from '../../records/entities';
import { readSpreadsheet, sheetTexts } from '../../records/sheet';
import { type Caller, refuse } from '../../server/protocol';
import type { World } from '../../world';
import { isAddress } from '../accounts/accounts';
import { personId } from '../../records/event-access';
import type { Cell } from '../exports/spreadsheet';
import { publicUrl } from '../../records/files';
import { type Person, portraitUrl } from './people.data';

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
  } satisfies Readonly<Record<string, (speaker: Person) => Cell>>;
}

/**
 * What each row of an imported sheet says. One with the id or the e-mail address of somebody in the event is about them, any other about a new
 * speaker. What the sheet has no column for stays as it is.
 */
export async function readSpeakers(caller: Caller, orgId: string, file: string) {
  const { world } = caller;
  const { cellOf, changed } = sheetTexts(caller, orgId);
  const columns = Object.keys(speakerColumns(caller, orgId)) as (keyof ReturnType<typeof speakerColumns>)[];
  const byEmail = new Map(recordsIn(world.person, orgId).flatMap((it) => (it.email ? [[it.email.toLowerCase(), it]] : [])));

  return (await readSpreadsheet(file, columns)).map((row) => {
    const email = row['E-mail']?.toLowerCase();
    const held = world.person.get(personId(orgId, row.ID ?? '')) ?? byEmail.get(email ?? '');
    const { 'First name': firstName = held?.firstName, 'Last name': lastName = held?.lastName, Photo, Website } = row;
    const wrong = <R extends string>(reason: R, what: string) =>
      refuse(reason, undefined, `${what}, in the row of "${[firstName, lastName].filter(Boolean).join(' ') || email || row.ID || ''}"`);
    if (!firstName && !lastName) throw wrong('INVALID_VALUE', 'A speaker needs a name');
    if (email && !isAddress(email)) throw wrong('INVALID_VALUE', `"${email}" is no e-mail address`);
    if (held && !held.isPhony && isNew(email, held.email))
      throw wrong('INVALID_VALUE', 'Only people themselves change the e-mail address of their account');
    if (Photo && Photo !== held?.photo && !isPicture(world, Photo)) throw wrong('PHOTO_NOT_FOUND', `There is no photo "${Photo}"`);
    const isPublished = { true: true, false: false, '': false }[(row.Published ?? `${held?.isPublished ?? true}`).toLowerCase()];
    if (isPublished === undefined) throw wrong('INVALID_VALUE', `"${row.Published}" is neither true nor false`);

    const texts = [
      ['jobTitle', row['Job title'], held?.jobTitleSource],
      ['companyName', row.Company, held?.companyNameSource],
      ['location', row.Location, held?.locationSource],
      ['bio', row.Biography, held?.bioSource],
    ] as const;
    const fields = {
      ...{ firstName, lastName, isPublished, isSpeaker: true },
      ...(isNew(email, held?.email) && { email }),
      ...(isNew(Website, held?.website) && { website: Website }),
      ...(isNew(Photo, held?.photo) && { photo: Photo || null }),
      ...Object.fromEntries(
        texts.flatMap(([field, text, source]) => (isNew(text, cellOf(source)) ? [[field, changed(source, text ?? '')]] : [])),
      ),
    };
    return { held, fields };
  });
}

function isNew(cell: string | undefined, before: string | null | undefined): boolean {
  return cell !== undefined && cell !== (before ?? '');
}

/** Whether the address is that of a portrait of the sample, or of an upload that everybody may see. */
function isPicture({ file }: World, url: string): boolean {
  return url === portraitUrl(url.split('/').at(-2) ?? '') || [...file.values()].some((it) => it.isPublic && publicUrl(it) === url);
}
