import { formLinkApi } from '../../../src/repositories/org-profile/form-link.api';
import { recordsIn } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import { noAccountYet, refuseWith } from '../../records/refuse-with';
import { checkOrganiser } from '../../records/event-access';
import { findPerson, speakerFormUrl } from './people-access';

/** Speakers come to their form. The others may edit the exhibitors that they work for, without logging in. */
on(formLinkApi.read, ['LOGIN'], ({ linkType, orgId, profileId }, caller) => {
  checkOrganiser(caller, orgId);
  const { backend, world } = caller;
  const { accountId } = findPerson(caller, orgId, profileId);
  if (linkType === 'SPEAKER') return { link: speakerFormUrl(backend, orgId) };

  const exhibitors = recordsIn(world.exhibitor, orgId).filter(({ staff }) => staff?.includes(profileId));
  if (!accountId || !exhibitors.length) return refuse('NOT_FOUND');
  if (!world.account.has(accountId)) return refuseWith(caller, noAccountYet);
  const editScope = exhibitors.map(({ vendorId }) => vendorId);
  // It names no addressee: opening it must not prove that somebody owns an e-mail address.
  return { link: `${backend.url}/#/action/${backend.links.make({ actionType: 'ORG_EDIT', orgId, accountId }, { editScope })}` };
});
