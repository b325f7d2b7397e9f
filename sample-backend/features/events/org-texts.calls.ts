import { orgTextApi, type OrgTextJson } from '../../../src/repositories/org-text/org-text.api';
import { type EntityRecord, readEach } from '../../records/entities';
import { renderMarkdown } from '../../records/markdown';
import { changed, present } from '../../records/present';
import { on, refuse } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';

function show(text: EntityRecord<OrgTextJson>, locale: string, source: boolean): OrgTextJson {
  const shown = present(text, locale, source);
  return { ...shown, registerHelp: renderMarkdown(shown.registerHelp) };
}

on(orgTextApi.read, ['NONE'], ({ orgIdList, locale, source }, caller) => ({
  orgTextById: readEach(orgIdList, (id) => {
    const text = caller.world.orgText.get(id);
    if (!text) throw refuse('NOT_FOUND');
    if (source) checkOrganiser(caller, id);
    return show(text, locale, source);
  }),
}));

on(orgTextApi.update, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const text = caller.world.orgText.get(orgId);
  if (!text) return refuse('NOT_FOUND');
  const updated = changed(text, fields);
  caller.world.orgText.set(orgId, updated);
  return { orgText: show(updated, caller.account.locale, true) };
});
