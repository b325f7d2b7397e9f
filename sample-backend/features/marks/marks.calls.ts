/*
 * Answers the calls that read, list and replace an event's catalogues, their marks, the further
 * properties of products and those of exhibitors. Readers pass checkReader and file uploads pass
 * checkOrganiser before any record is looked up. A record then goes through a show function, which
 * puts its texts into the caller's language and shapes the reply. The replacing calls look up the
 * held record, read the uploaded file against its labels, and store a new record only once the
 * whole file has been read. All of them share the records in the caller's world, so a later read
 * sees what an upload has stored.
 */
import { catalogApi, type CatalogJson } from '../../../src/repositories/catalog/catalog.api';
import { craftConfigApi } from '../../../src/repositories/craft-config/craft-config.api';
import { markConfigApi, replaceMarks } from '../../../src/repositories/mark-config/mark-config.api';
import type { MultiConfigJson } from '../../../src/repositories/organization/tag-select/multi-config';
import { subMarkConfigApi } from '../../../src/repositories/sub-mark-config/sub-mark-config.api';
import { readEach, recordIn, recordsIn } from '../../records/entities';
import { present } from '../../records/present';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser, rightsOf } from '../../records/event-access';
import { mayReadPages } from '../exhibitors/exhibitor-access';
import { type Catalog, type CraftConfig, type SubMarkConfig, type TagList, treesOf } from './marks.data';
import { readMarkFile, readTagFile } from './tag-files';

function checkReader(caller: Caller, orgId: string): void {
  if (!mayReadPages(caller, orgId)) throw refuse('FORBIDDEN');
}

/** The texts in the caller's language. Organisers who ask for it get those in all languages as well. */
function show<R extends object>(caller: Caller, orgId: string, record: R, source: boolean): R {
  // Asking for the source is not enough: someone who is no organiser gets the same reply with
  // source true as with false, not a refusal.
  return present(record, caller, source && rightsOf(caller, orgId).isOrganiser, orgId);
}

/**
 * Picks the fields for the reply by name, so markLabelsSource stays behind; clients get those
 * labels from the mark config instead.
 */
function showCatalog(caller: Caller, { orgId, catalogId, mtime, nameSource, nodes, markSelectFilename }: Catalog, source: boolean) {
  // The whole forest of marks hangs under a single untitled entry, whatever the number of trees.
  const markSelect = [{ type: 'LEAF', title: '', nodes }] as const;
  return show<CatalogJson>(caller, orgId, { catalogId, mtime, nameSource, markSelect, markSelectFilename }, source);
}

on(catalogApi.read, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, catalogIdList, source }, caller) => ({
  catalogById: readEach(catalogIdList, (id) => {
    // The check stands inside the callback so that a refusal becomes the answer for this id, next
    // to those of the other ids. Outside it, the whole call would fail.
    checkReader(caller, orgId);
    return showCatalog(caller, recordIn(caller.world.catalog, orgId, id), source);
  }),
}));

on(catalogApi.list, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId }, caller) => {
  checkReader(caller, orgId);
  return { catalogs: recordsIn(caller.world.catalog, orgId).map((it) => showCatalog(caller, it, false)) };
});

/**
 * Merges the labels of all the event's catalogues into one map keyed by tag. On an equal tag the
 * later catalogue would win, which is why replaceMarks refuses tags that another catalogue holds.
 */
function showMarkConfig(caller: Caller, orgId: string) {
  const catalogs = recordsIn(caller.world.catalog, orgId);
  const labelsSource = Object.fromEntries(catalogs.flatMap((it) => Object.entries(it.markLabelsSource)));
  // The empty labels are a slot that the presenting step fills from labelsSource in the caller's
  // language.
  const { labels } = show(caller, orgId, { labels: {}, labelsSource }, false);
  // The newest catalogue dates the merged config. The 0 covers an event without catalogues, where
  // Math.max of nothing would be -Infinity.
  return { orgId, mtime: Math.max(0, ...catalogs.map((it) => it.mtime)), labels };
}

on(markConfigApi.read, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId }, caller) => {
  checkReader(caller, orgId);
  return { markConfig: showMarkConfig(caller, orgId) };
});

on(replaceMarks, ['LOGIN'], async ({ orgId, catalogId, tempFileId, tempFileName }, caller) => {
  checkOrganiser(caller, orgId);
  const { catalog } = caller.world;
  const held = recordIn(catalog, orgId, catalogId);
  // Compares by identity, so both lookups have to hand out the same object. Otherwise the
  // catalogue's own tags would count as taken, and a file that keeps one of them would be refused.
  const others = recordsIn(catalog, orgId).filter((it) => it !== held);
  const taken = new Set(others.flatMap((it) => Object.keys(it.markLabelsSource)));
  // Throws on a faulty file, before anything is saved, so the catalogue keeps its former marks.
  const { tags, labelsSource } = await readMarkFile(caller, orgId, tempFileId, held.markLabelsSource, taken);
  // Trees and labels come from the same rows and have to change together, or a node could be left
  // without a label. The trees can be built without further checks because the reader has refused
  // any code whose parent does not come earlier.
  const changes = { nodes: treesOf(tags), markLabelsSource: labelsSource, markSelectFilename: tempFileName, mtime: clock.now() };
  caller.backend.save('catalog', { ...held, ...changes });
  // The mark config is put together after the save, as it reads the catalogues from the world
  // again and has to include the new labels.
  return { catalog: showCatalog(caller, { ...held, ...changes }, true), markConfig: showMarkConfig(caller, orgId) };
});

function showTags(caller: Caller, { orgId, mtime, titleSource, labelsSource }: TagList, source: boolean): MultiConfigJson {
  // Only the title is taken from this result, so titleSource does not reach the reply, not even
  // for organisers.
  const { title } = show(caller, orgId, { title: '', titleSource }, false);
  // The order of the keys in labelsSource is the order of the choices: the property `drive` offers
  // electric, manual, hydrogen.
  const select = [{ type: 'MULTI', title, tags: Object.keys(labelsSource) }] as const;
  return { mtime, select, ...show(caller, orgId, { labels: {}, labelsSource }, source) };
}

/**
 * Stores a copy of the held list with new labels under the same id and returns it. The type
 * parameter keeps the fields that only one kind of list has, such as catalogId or vendorRoleId.
 * The map has to be the one that the held list came from.
 */
async function replaceTags<T extends TagList>(caller: Caller, lists: Map<string, T>, held: T, tempFileId: string): Promise<T> {
  const labelsSource = await readTagFile(caller, held.orgId, tempFileId, held.labelsSource);
  const list = { ...held, labelsSource, mtime: clock.now() };
  lists.set(list.id, list);
  return list;
}

/**
 * Looks the property up by its id alone and then compares the catalogue. Asking for `drive` under
 * `services` is therefore answered with NOT_FOUND, although `drive` exists under `innovations`.
 */
function findSubMarks({ world }: Caller, orgId: string, catalogId: string, id: string): SubMarkConfig {
  const config = recordIn(world.subMarkConfig, orgId, id);
  if (config.catalogId !== catalogId) throw refuse('NOT_FOUND');
  return config;
}

function showSubMarks(caller: Caller, config: SubMarkConfig, source: boolean) {
  return { ...showTags(caller, config, source), catalogId: config.catalogId, subMarkId: config.subMarkId };
}

on(subMarkConfigApi.read, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, catalogId, subMarkConfigIdList, source }, caller) => ({
  subMarkConfigById: readEach(subMarkConfigIdList, (id) => {
    checkReader(caller, orgId);
    return showSubMarks(caller, findSubMarks(caller, orgId, catalogId, id), source);
  }),
}));

on(subMarkConfigApi.list, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId }, caller) => {
  checkReader(caller, orgId);
  return { subMarks: recordsIn(caller.world.subMarkConfig, orgId).map((it) => showSubMarks(caller, it, false)) };
});

on(subMarkConfigApi.update, ['LOGIN'], async ({ orgId, catalogId, subMarkConfigId, tempFileId }, caller) => {
  checkOrganiser(caller, orgId);
  // Found before the file is opened, so a wrong id or catalogue is refused whatever the file
  // contains.
  const held = findSubMarks(caller, orgId, catalogId, subMarkConfigId);
  return { subMarkConfig: showSubMarks(caller, await replaceTags(caller, caller.world.subMarkConfig, held, tempFileId), true) };
});

/**
 * Treats the role as findSubMarks treats the catalogue: `business` is found only under the
 * exhibitors' role, and under the sponsors' it is NOT_FOUND.
 */
function findCrafts({ world }: Caller, orgId: string, vendorRoleId: string, id: string): CraftConfig {
  const config = recordIn(world.craftConfig, orgId, id);
  if (config.vendorRoleId !== vendorRoleId) throw refuse('NOT_FOUND');
  return config;
}

function showCrafts(caller: Caller, config: CraftConfig, source: boolean) {
  return { ...showTags(caller, config, source), vendorRoleId: config.vendorRoleId, craftId: config.craftId };
}

on(craftConfigApi.read, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, vendorRoleId, craftConfigIdList, source }, caller) => ({
  craftConfigById: readEach(craftConfigIdList, (id) => {
    checkReader(caller, orgId);
    return showCrafts(caller, findCrafts(caller, orgId, vendorRoleId, id), source);
  }),
}));

on(craftConfigApi.list, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId }, caller) => {
  checkReader(caller, orgId);
  return { crafts: recordsIn(caller.world.craftConfig, orgId).map((it) => showCrafts(caller, it, false)) };
});

on(craftConfigApi.update, ['LOGIN'], async ({ orgId, vendorRoleId, craftConfigId, tempFileId }, caller) => {
  checkOrganiser(caller, orgId);
  const held = findCrafts(caller, orgId, vendorRoleId, craftConfigId);
  // The arguments are evaluated first, so the reply shows the list that replaceTags has just
  // stored, with all languages because the caller has passed as an organiser.
  return { craftConfig: showCrafts(caller, await replaceTags(caller, caller.world.craftConfig, held, tempFileId), true) };
});
