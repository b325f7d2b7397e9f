import { Locale } from '../../../src/core/locale/locale.api';
import { type EmailPreviewJson, orgEmailApi } from '../../../src/repositories/email-template/email-template.api';
import { localeOf } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser } from '../events/event-access';
import { faultsOfAll, fill } from './interpolation';
import { renderEmail } from './render-email';
import { type EmailContext, say, type TargetGroup, valuesOf, variablesFor } from './variables';

/** An event writes to its own people only. */
function groupsOf(orgId: string | null): readonly TargetGroup[] {
  return [...(orgId ? [] : (['AGENCY'] as const)), 'ORG', 'SPEAKER', 'VENDOR', 'ADMIN'];
}

/** The e-mail as its author would get it. An agency's e-mail shows the data of one of its events. */
function sampleContext(
  caller: Caller,
  orgId: string | null,
  { targetGroup, locale, fallbackLocale }: { readonly targetGroup: TargetGroup; readonly locale: string; readonly fallbackLocale?: string },
): EmailContext {
  const { account, backend, world } = caller;
  if (orgId) checkOrganiser(caller, orgId);
  const agency = [...world.agency.values()].find(({ admins }) => admins.includes(account.id));
  const event = orgId ? world.event.get(orgId) : [...world.event.values()].find(({ agencies }) => agency && agencies?.includes(agency.id));
  if (!orgId && !agency) throw refuse('FORBIDDEN');
  return {
    ...{ backend, event, branding: orgId ? event : undefined, targetGroup, recipient: account },
    locale: Locale.fromJson(locale),
    fallbackLocale: Locale.fromOptionalJson(fallbackLocale),
  };
}

on(
  orgEmailApi.preview,
  ['LOGIN'],
  async ({ orgId, subjectLine, fromDisplayName, sections, ...request }, caller): Promise<EmailPreviewJson> => {
    const context = sampleContext(caller, orgId, request);
    const values = valuesOf(context);
    const text = (it: typeof subjectLine) => ({ value: fill(say(context, it), values), errors: faultsOfAll(it, values) });
    const subject = text(subjectLine);
    const available = groupsOf(orgId);
    const { targetGroup } = request;
    return {
      ...(await renderEmail(context, subject.value, sections)),
      version: '5',
      subjectLine: subject,
      fromDisplayName: text(fromDisplayName),
      variables: variablesFor(context, Locale.fromJson(localeOf(caller))),
      targetGroup: { current: targetGroup, available },
    };
  },
);
