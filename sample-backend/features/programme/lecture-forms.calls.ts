/*
 * Answers with one form per requested session. The session's own values come first, then the
 * stored form and the purchase are spread over them, so the later ones win.
 */
import { lectureFormApi } from '../../../src/repositories/lecture-form/lecture-form.api';
import { readEach } from '../../records/entities';
import { profileIdOf, rightsOf } from '../../records/event-access';
import { mayEdit } from '../exhibitors/exhibitor-access';
import { on, refuse } from '../../server/protocol';
import { purchaseOf } from '../bookings/purchases.data';
import { visibleSession } from './session-access';

/** For organisers, and for the session's speakers and hosts. */
on(lectureFormApi.read, ['LOGIN'], ({ orgId, eventIdList }, caller) => ({
  formById: readEach(eventIdList, (eventId) => {
    const { account, world } = caller;
    const { orgIsPublished, partCollection, speakers, orgVendorId, mtime } = visibleSession(caller, orgId, eventId);
    const host = world.exhibitor.get(orgVendorId ?? '');
    // The exhibitor counts only if the session names one that exists. Otherwise `host` is
    // undefined, and only organisers and speakers get through.
    if (!rightsOf(caller, orgId).isOrganiser && !speakers?.includes(profileIdOf(account.id)) && !(host && mayEdit(caller, host)))
      throw refuse('FORBIDDEN');
    // A session without a stored form still gets an answer, since spreading undefined adds
    // nothing.
    return {
      eventId,
      mtime,
      isPublished: orgIsPublished,
      isDeckEnabled: partCollection?.isDeckEnabled,
      isTechRequirementsEnabled: partCollection?.isCustomDataEnabled,
      ...world.lectureForm.get(eventId),
      ...purchaseOf(world, orgId, eventId),
    };
  }),
}));
