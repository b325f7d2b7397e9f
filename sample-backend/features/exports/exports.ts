/*
 * Builds the files that organisers download, as spreadsheets, YAML or zip archives, and serves
 * them at their paths. serveExports reads the posted form, and for most paths checks that the
 * caller is an organiser and turns the selection into a test on ids before it calls the Make for
 * that path. A Make gathers records from the caller's world, keeps the selected ones where it
 * supports a selection, and hands them with their columns to spreadsheet, or packs them itself. A
 * few exports are served without that check and get their options as sent.
 */
import type { FastifyInstance } from 'fastify';
import { zipSync } from 'fflate';
import { type OrgExportForm, orgExportPaths as paths, SpreadsheetFormat } from '../../../src/core/files/org-export.api';
import { vendorExportPaths } from '../../../src/core/files/vendor-export.api';
import type { GridFilter } from '../../../src/repositories/grid/grid-state.api';
import { isSelected, type OrgExportOptions } from '../../../src/repositories/grid/grid-selection.api';
import type { Cell, Columns } from '../../records/columns';
import { recordsIn } from '../../records/entities';
import type { ColumnsFor } from '../../records/field-uses';
import { localeOf, present } from '../../records/present';
import type { Backend } from '../../server/backend';
import { type Caller, refuse } from '../../server/protocol';
import { readFormFields } from '../../server/form-fields';
import { sendFile, type SentFile } from '../../server/send-file';
import type { World } from '../../world';
import { purchaseSheet, registrationSheet } from '../bookings/booking-sheets';
import { checkOrganiser, findEvent, mainText, personId } from '../../records/event-access';
import { leadList, visitorList } from '../exhibitors/exhibitor-exports';
import { exhibitorColumns } from '../exhibitors/exhibitor-sheet';
import { invitationGrid } from '../invitations/invitation-grid';
import { invitationColumns } from '../invitations/invitation-sheet';
import type { Person } from '../people/people.data';
import { peopleGrid } from '../people/people-grid';
import { speakerColumns } from '../people/speaker-sheet';
import type { productFields } from '../products/product-fields';
import type { Product } from '../products/products.data';
import { sessionColumns } from '../programme/session-sheet';
import { participantSheet, spotSchedule } from '../slots/spot-sheet';
import { sheetTime } from '../../records/sheet-time';
import { stateName } from '../../records/sheet-titles';
import { spreadsheet } from './spreadsheet';

/**
 * What a Make gets once the form has been read. The id that isSelected expects depends on the
 * export: a profile id for people, a vendor id for exhibitors, an event id for sessions.
 */
interface Request {
  readonly orgId: string;
  readonly format: Format;
  readonly isSelected: (id: string) => boolean;
}
type Format = ReturnType<typeof SpreadsheetFormat.toJson>;
type File = SentFile | Promise<SentFile>;
/**
 * Makes don't check rights themselves in general, so whoever calls one has to do so first, as
 * serveExports does.
 */
export type Make = (caller: Caller, request: Request) => File;

/** A file that others than organisers get, too. It checks the caller's rights itself. */
export type Export<O extends object> = (caller: Caller, orgId: string, options: Partial<O>, format: Format) => File;

/** Serves the files that are asked for with a form. */
export function serveExports(app: FastifyInstance, backend: Backend): void {
  // Registered as a plugin of its own, so that the form parser added here applies to these routes
  // and not to the rest of the app.
  void app.register(async (exports) => {
    readFormFields(exports);
    const serve = <O extends object>(path: string, make: Export<O>) =>
      exports.post<{ Body: Partial<OrgExportForm> | undefined }>(path, ({ body = {} }, reply) =>
        sendFile(reply, backend, { path, authorization: `Bearer ${body.jwt}`, body }, (caller) => {
          const { orgId, data, spreadsheetFormat: format = 'CSV' } = body;
          // The options are required even if there are none to set: the form then sends "{}". An
          // unknown format is refused, while a missing one has become CSV above.
          if (!orgId || !data || !SpreadsheetFormat.getValueOrUndefined(format)) throw refuse('BAD_REQUEST');
          return make(caller, orgId, JSON.parse(data), format);
        }),
      );
    for (const [path, make] of [...Object.entries(spreadsheets), ...Object.entries(archives(app))])
      serve<OrgExportOptions>(path, (caller, orgId, { selection }, format) => {
        // Has to come before selectionTest, which may already search the event's people or
        // invitations.
        checkOrganiser(caller, orgId);
        return make(caller, { orgId, format, isSelected: selectionTest(caller, orgId, path, selection) });
      });
    // These get the whole options object, such as { eventTypes: [...] } for the meeting
    // participants, where the loop above passes on no more than a selection.
    serve(vendorExportPaths.leads, leadList);
    serve(vendorExportPaths.visitors, visitorList);
    serve(paths.purchases, purchaseSheet);
    serve(paths.meetingParticipants, participantSheet);
  });
}

/**
 * Turns paging off, so that a selection or an export covers the whole table and not just the page
 * on screen.
 */
const allRows = { skip: 0, take: Infinity, sort: [] };

/** The ids of the records in a table that match its filter, for exports of "all but some". */
const found: Readonly<Record<string, (caller: Caller, orgId: string, filter?: GridFilter) => readonly string[]>> = {
  [paths.profiles]: peopleFound,
  [paths.speakers]: peopleFound,
  [paths.speakerPhotos]: peopleFound,
  [paths.invites]: (caller, orgId, filter) => invitationGrid(caller, orgId, { ...allRows, filter }).page.map(({ id }) => id),
};

/**
 * Gives profile ids, since that is what isSelected is asked about for people.
 */
function peopleFound(caller: Caller, orgId: string, filter?: GridFilter): readonly string[] {
  return peopleGrid(caller, orgId, { ...allRows, filter }).page.map((it) => it.profileId);
}

/**
 * Without a selection everything is chosen. A plain list, such as ['samPrf'], chooses just the ids
 * in it. A selection with a mode goes by the table's filter as well.
 */
function selectionTest(caller: Caller, orgId: string, path: string, selection: OrgExportOptions['selection']): Request['isSelected'] {
  if (!selection) return () => true;
  if (!('mode' in selection)) return (id) => selection.includes(id);
  // A path that has no entry in found gives an empty set, so a selection with a mode chooses
  // nothing there. A table whose export should support such selections needs an entry.
  const ids = new Set(found[path]?.(caller, orgId, selection.filter));
  // Both tests are needed: the first keeps to the rows that the filter shows, the second applies
  // the organiser's choice among them.
  return (id) => ids.has(id) && isSelected(selection, id);
}

/**
 * The least a record needs to be picked by chosen. People have a profileId besides their id, and
 * the selection then goes by the profileId: the person 'expo-samPrf' is chosen as 'samPrf'.
 */
interface Exported {
  readonly id: string;
  readonly orgId: string;
  readonly profileId?: string;
}
type Records<R> = (world: World) => ReadonlyMap<string, R>;

/** The chosen records of an event, with their texts in the organiser's language. */
function chosen<R extends Exported>(records: Records<R>, caller: Caller, { orgId, isSelected }: Request): readonly R[] {
  // Selecting comes before present, so texts are prepared for the chosen records only.
  const all = recordsIn(records(caller.world), orgId);
  return all.filter(({ id, profileId }) => isSelected(profileId ?? id)).map((it) => present(it, caller, false));
}

/**
 * Makes a Make for the plain case of one record per row. isListed narrows the rows further, on top
 * of the selection, and sees the records after present.
 */
function sheet<R extends Exported>(
  name: string,
  records: Records<R>,
  columns: Columns<R>,
  isListed: (record: R) => unknown = () => true,
): Make {
  return (caller, request) => spreadsheet(caller, name, chosen(records, caller, request).filter(isListed), columns, request.format);
}

const people = (name: string, isListed?: (person: Person) => unknown) =>
  sheet(
    name,
    ({ person }) => person,
    {
      'First name': ({ firstName }) => firstName,
      'Last name': ({ lastName }) => lastName,
      'E-mail': ({ email }) => email,
      'Job title': ({ jobTitle }) => jobTitle,
      Company: ({ companyName }) => companyName,
      Tickets: ({ tickets, orgId }, caller) => {
        const labels = findEvent(caller, orgId).ticketLabelsSource;
        // A ticket without a label, or with an empty one, is shown by its id: if only the first of
        // "a" and "b" is labelled, as "Day pass", the cell reads "Day pass, b".
        return tickets?.map((it) => mainText(caller, orgId)(labels?.[it]) || it).join(', ');
      },
    },
    isListed,
  );

/** By their paths. */
export const spreadsheets: Readonly<Record<string, Make>> = {
  // The records go to the columns as stored, without present. Sessions and exhibitors below are
  // treated alike, and these three are the sheets that can be imported again.
  [paths.speakers]: (caller, { orgId, format, isSelected }) => {
    const speakers = recordsIn(caller.world.person, orgId).filter(({ isSpeaker, profileId }) => isSpeaker && isSelected(profileId));
    return spreadsheet(caller, 'speakers', speakers, speakerColumns(caller, orgId), format);
  },
  [paths.profiles]: people('people'),
  [paths.participants]: people('participants', ({ isParticipant }) => isParticipant),
  [paths.attendees]: (caller, { orgId, format }) => {
    const { person, room, seat, session } = caller.world;
    // Lets undefined through, so a seat whose session, room or person isn't found still gets its
    // row, with those cells empty.
    const shown = <R extends object>(record: R | undefined) => record && present(record, caller, false);
    const seats = recordsIn(seat, orgId).filter(({ state }) => state === 'ENROLLED');
    const attendees = seats.map(({ eventId, profileId, checkInCount }) => {
      const attended = shown(session.get(eventId));
      const who = shown(person.get(personId(orgId, profileId)));
      return { attended, in: shown(room.get(attended?.orgRoomId ?? '')), who, checkInCount };
    });
    // Ordered by the start of the session; a seat without a session counts as starting at 0.
    attendees.sort((a, b) => (a.attended?.period.start ?? 0) - (b.attended?.period.start ?? 0));
    const columns = {
      Session: ({ attended }) => attended?.name,
      Start: ({ attended }) => attended && sheetTime(attended.period.start, caller.world, orgId),
      Room: (it) => it.in?.name,
      // Only a cancellation is told, in the caller's language; any other state leaves the cell
      // empty.
      Status: ({ attended }) => (attended?.eventState === 'CANCELED' ? stateName('CANCELED', localeOf(caller)) : ''),
      'First name': ({ who }) => who?.firstName,
      'Last name': ({ who }) => who?.lastName,
      'E-mail': ({ who }) => who?.email,
      'Check-ins': ({ checkInCount }) => checkInCount,
    } satisfies Columns<(typeof attendees)[number]>;
    return spreadsheet(caller, 'attendees', attendees, columns, format);
  },
  [paths.lectures]: (caller, { orgId, format, isSelected }) => {
    const sessions = recordsIn(caller.world.session, orgId).filter(({ eventId }) => isSelected(eventId));
    // Sorts in place, but on the new array that filter has made, so the order of the records it
    // came from isn't touched.
    const inOrder = sessions.sort((a, b) => a.period.start - b.period.start);
    return spreadsheet(caller, 'sessions', inOrder, sessionColumns(caller, orgId), format);
  },
  [paths.bookings]: registrationSheet,
  [paths.vendors]: (caller, { orgId, format, isSelected }) => {
    const exhibitors = recordsIn(caller.world.exhibitor, orgId).filter(({ vendorId }) => isSelected(vendorId));
    return spreadsheet(caller, 'partners', exhibitors, exhibitorColumns(caller, orgId), format);
  },
  [paths.spots]: spotSchedule,
  [paths.ticketCheckIns]: sheet(
    'check-ins',
    ({ ticket }) => ticket,
    {
      // The columns below may read checkIns without a test because isListed, at the end of this
      // call, leaves out tickets that have none. The first and last times are simply the two ends
      // of the list, which therefore has to be in order of time.
      Ticket: ({ ticketId }) => ticketId,
      'First name': ({ firstName }) => firstName,
      'Last name': ({ lastName }) => lastName,
      'E-mail': ({ email }) => email,
      Company: ({ companyName }) => companyName,
      'First check-in': ({ checkIns, orgId }, caller) => sheetTime(checkIns![0]!, caller.world, orgId),
      'Last check-in': ({ checkIns, orgId }, caller) => sheetTime(checkIns!.at(-1)!, caller.world, orgId),
      'Check-ins': ({ checkIns }) => checkIns!.length,
    },
    ({ checkIns }) => checkIns?.length,
  ),
  // The rows come from the grid, not from a table of the world, so they are selected by the ids
  // that the grid gives them.
  [paths.invites]: (caller, { orgId, format, isSelected }) => {
    const invites = invitationGrid(caller, orgId, allRows).page.filter(({ id }) => isSelected(id));
    return spreadsheet(caller, 'invitations', invites, invitationColumns(caller, orgId), format);
  },
};

/**
 * Kept apart from the exports by path, so code that offers this sheet has to check the caller's
 * rights. The satisfies clause lets the compiler hold the columns against the product's fields.
 */
export const products = sheet('products', ({ product }) => product, {
  Name: ({ name }) => name,
  Catalogue: ({ catalogId }) => catalogId,
  Exhibitors: ({ vendors, orgId }, caller) => {
    const textOf = mainText(caller, orgId);
    // An exhibitor that is gone, or has no name in the main language, is shown by its id.
    return (vendors ?? []).map((id) => textOf(caller.world.exhibitor.get(id)?.nameSource) || id).join('; ');
  },
  // Turns a missing value into false, so that the cell isn't left empty.
  Published: ({ isPublished }) => !!isPublished,
} satisfies ColumnsFor<typeof productFields, Product>);

/**
 * A function and not a constant like spreadsheets, since the pictures are fetched through the app.
 */
function archives(app: FastifyInstance): Readonly<Record<string, Make>> {
  /** An archive of the records' pictures, each named after its record. */
  const pictures =
    <R extends Exported>(name: string, records: Records<R>, read: (record: R) => readonly [title: Cell, url: Cell]): Make =>
    async (caller, request) => {
      const files: Record<string, Uint8Array> = {};
      for (const record of chosen(records, caller, request)) {
        // An empty cell becomes an empty string, and a record without a picture is then skipped on
        // the next line.
        const [title, url] = read(record).map((it) => String(it ?? ''));
        if (!url) continue;
        // Asks the app itself within the process, without a network connection, so a picture's
        // path is answered by the same routes that serve it to browsers. rawPayload keeps the
        // bytes as they are, which a text body would not.
        const { rawPayload } = await app.inject({ url, headers: { host: 'localhost' } });
        // Characters that file systems refuse, or take for folders, become spaces, and the ending
        // is taken from the last dot of the address: the title "Roads/Rails" with "/img/a.svg"
        // gives "Roads Rails.svg".
        files[`${title!.replace(/[\\/:*?"<>|]/g, ' ')}${url.slice(url.lastIndexOf('.'))}`] = rawPayload;
      }
      return { name, type: 'application/zip', content: zipSync(files) };
    };

  /** JSON is YAML, too. */
  const yaml = (name: string, content: object) => ({ name, type: 'application/yaml', content: JSON.stringify(content, null, 2) });

  // The sponsors and pictures respect the selection, while the organization is a single record.
  // For speakers, people who aren't speakers get no picture address, which is how pictures passes
  // them over.
  return {
    [paths.organization]: (caller, { orgId }) => yaml('organization.yaml', findEvent(caller, orgId)),
    [paths.sponsors]: (caller, request) =>
      yaml(
        'sponsor.yaml',
        chosen(({ exhibitor }) => exhibitor, caller, request),
      ),
    [paths.speakerPhotos]: pictures(
      'speakers.zip',
      ({ person }) => person,
      ({ isSpeaker, lastName, firstName, photo }) => [`${lastName} ${firstName}`, isSpeaker ? photo : undefined],
    ),
    [paths.lecturePhotos]: pictures(
      'sessions.zip',
      ({ session }) => session,
      ({ name, backgroundImage }) => [name, backgroundImage],
    ),
    [paths.vendorPhotos]: pictures(
      'partners.zip',
      ({ exhibitor }) => exhibitor,
      ({ name, photo }) => [name, photo],
    ),
  };
}
