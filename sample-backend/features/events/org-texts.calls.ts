/*
 * Reads and changes the texts of an event, such as the help for those who register. Reading needs
 * no login, while the sources and changes are for organisers. Both calls answer through show,
 * which picks the reader's language and then renders the help as HTML.
 */
import { orgTextApi, type OrgTextJson } from '../../../src/repositories/org-text/org-text.api';
import { type EntityRecord, readEach } from '../../records/entities';
import { renderMarkdown } from '../../records/markdown';
import { changed, present, type Reader } from '../../records/present';
import { on, refuse } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';

function show(text: EntityRecord<OrgTextJson>, reader: Reader, source: boolean): OrgTextJson {
  const shown = present(text, reader, source);
  // Only the text in the reader's language is rendered. The source stays as Markdown, so
  // organisers can go on editing it.
  return { ...shown, registerHelp: renderMarkdown(shown.registerHelp) };
}

on(orgTextApi.read, ['NONE'], ({ orgIdList, locale, source }, caller) => ({
  orgTextById: readEach(orgIdList, (id) => {
    const text = caller.world.orgText.get(id);
    if (!text) throw refuse('NOT_FOUND');
    // This throws within readEach, so the refusal stands at this event's id and the other events
    // are still answered.
    if (source) checkOrganiser(caller, id);
    // There may be no account to take a language from, so the reader is made from the requested
    // locale.
    return show(text, { world: caller.world, language: locale }, source);
  }),
}));

on(orgTextApi.update, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const text = caller.world.orgText.get(orgId);
  if (!text) return refuse('NOT_FOUND');
  const updated = changed(text, fields);
  caller.world.orgText.set(orgId, updated);
  return { orgText: show(updated, caller, true) };
});
