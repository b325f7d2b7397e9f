import type { HyperlinkAction } from '../../../src/core/hyperlinks/hyperlink.api';
import { formLinkApi } from '../../../src/repositories/org-profile/form-link.api';
import { recordsIn } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';
import { findPerson } from './people-access';

/** Speakers come to their own page. The others may edit the exhibitors that they work for, without logging in. */
on(formLinkApi.read, ['LOGIN'], ({ linkType, orgId, profileId }, caller) => {
  checkOrganiser(caller, orgId);
  const { backend, world } = caller;
  const { accountId } = findPerson(caller, orgId, profileId);
  // They name no addressee: opening them must not prove that somebody owns an e-mail address.
  const linkTo = (action: HyperlinkAction, editScope?: readonly string[]) => ({
    link: `${backend.url}/#/action/${backend.links.make(action, { editScope })}`,
  });
  if (linkType === 'SPEAKER') return linkTo({ actionType: 'ORG_PROFILE', orgId, profileId, actionTarget: 'PROFILE' });

  const exhibitors = recordsIn(world.exhibitor, orgId).filter(({ staff }) => staff?.includes(profileId));
  if (!accountId || !exhibitors.length) return refuse('NOT_FOUND');
  return linkTo(
    { actionType: 'ORG_EDIT', orgId, accountId },
    exhibitors.map(({ vendorId }) => vendorId),
  );
});
