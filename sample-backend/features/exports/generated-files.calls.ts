/*
 * Lets organisers order exports that are made in the background and collected later. An order
 * stores a record in progress and answers at once; a timer then builds the content, stores it as a
 * file under the same id and saves the record as ready or failed. The list shows an account its
 * own records, and asking for the address of a finished one marks it as fetched. Everything passes
 * through the maps `generatedFile` and `file` of the world, which share that one id.
 */
import { orgExportPaths as paths } from '../../../src/core/files/org-export.api';
import { MimeType } from '../../../src/core/values/mime-type';
import { generatedFileApi, type GeneratedFileJson } from '../../../src/repositories/generated-file/generated-file.api';
import { newId, pageOf } from '../../records/entities';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';
import { signedFile } from '../../records/files';
import { type Make, products, spreadsheets } from './exports';

/** An export that is made in the background, for the account that has asked for it. */
export interface GeneratedFile extends GeneratedFileJson {
  readonly id: string;
  readonly accountId: string;
}

/**
 * Stores the new state first and then tells the account. The message carries no data, so a client
 * has to ask for the list again to see what has changed.
 */
function save({ backend, world }: Caller, file: GeneratedFile): void {
  world.generatedFile.set(file.id, file);
  backend.channels.tell(file.accountId, { type: 'GENERATED_FILE_CHANGE', data: {} });
}

function toJson({ tempFileId, filename, state }: GeneratedFile): GeneratedFileJson {
  return { tempFileId, filename, state };
}

/**
 * The keys have to be names of operations in `generatedFileApi`, because the loop below registers
 * a handler for each. With the format CSV, `speakerCsv` gives "speakers.csv".
 */
const kinds = {
  speakerCsv: { filename: 'speakers', make: spreadsheets[paths.speakers]! },
  lectureCsv: { filename: 'sessions', make: spreadsheets[paths.lectures]! },
  vendorCsv: { filename: 'partners', make: spreadsheets[paths.vendors]! },
  productCsv: { filename: 'products', make: products },
} satisfies Record<string, { readonly filename: string; readonly make: Make }>;

for (const kind of Object.keys(kinds) as (keyof typeof kinds)[])
  on(generatedFileApi[kind], ['LOGIN'], ({ orgId, spreadsheetFormat: format }, caller) => {
    checkOrganiser(caller, orgId);
    const { account, backend, world } = caller;
    const { filename, make } = kinds[kind];
    const id = newId();
    const begun = {
      id,
      tempFileId: id,
      accountId: account.id,
      filename: `${filename}.${format.toLowerCase()}`,
      state: 'IN_PROGRESS',
    } as const;
    // Set without `save`, so no message goes out: the caller learns of the new record from the
    // reply.
    world.generatedFile.set(id, begun);
    world.account.set(account.id, { ...account, generatedFilesTime: clock.now() });
    const finish = async () => {
      const { content } = await make(caller, { orgId, format, isSelected: () => true });
      const bytes = Buffer.from(content);
      world.file.set(id, { id, name: begun.filename, mimeType: MimeType[format], size: bytes.length, content: bytes });
      save(caller, { ...begun, state: 'READY' });
    };
    // Runs after the reply. An error while making the file ends in the state FAILED and not in an
    // unhandled rejection, and `unref` keeps a waiting timer from holding the process open.
    setTimeout(() => void finish().catch(() => save(caller, { ...begun, state: 'FAILED' })), backend.storage.generation).unref();
    return { generatedFile: toJson(begun) };
  });

on(generatedFileApi.list, ['LOGIN'], (request, { account, world }) => {
  // A map keeps the place of a key when its value is replaced, so a change of state does not move
  // a record, and `reverse` puts the latest order first.
  const own = [...world.generatedFile.values()].filter(({ accountId }) => accountId === account.id);
  const { page, rest } = pageOf(own.reverse(), request);
  return { generatedFiles: page.map(toJson), ...rest };
});

on(generatedFileApi.fileUrl, ['LOGIN'], ({ fileId }, caller) => {
  const { account, backend, world } = caller;
  const [generated, file] = [world.generatedFile.get(fileId), world.file.get(fileId)];
  // A record of another account, an unknown id and an export without content yet all get the same
  // answer.
  if (generated?.accountId !== account.id || !file) return refuse('NOT_FOUND');
  const fetched = { ...generated, state: 'FETCHED' } as const;
  world.generatedFile.set(fileId, fetched);
  return { ...signedFile(backend, file), generatedFile: toJson(fetched) };
});
