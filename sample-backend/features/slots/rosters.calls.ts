/*
 * Shows an exhibitor's plan for booth meetings and lets its administrators change it. Both calls
 * answer through `showRoster`, which decides how much of the plan the reader gets.
 */
import { vendorBoothRosterApi } from '../../../src/repositories/booth-roster/vendor-booth-roster.api';
import { recordIn } from '../../records/entities';
import { changed, only, present } from '../../records/present';
import { type Caller, on } from '../../server/protocol';
import { administered, mayChooseAdmins, visibleExhibitor } from '../exhibitors/exhibitor-access';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { rosterOf } from './rosters';

/** Also for visitors who ask for the editable form: a change makes their client do so. */
on(vendorBoothRosterApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, vendorId, source }, caller) => {
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  // Asking for the editable form without the right to it is not refused; the answer is the plain
  // form.
  return { roster: showRoster(caller, exhibitor, source && mayChooseAdmins(caller, exhibitor)) };
});

on(vendorBoothRosterApi.update, ['LOGIN'], ({ orgId, vendorId, ...changes }, caller) => {
  const exhibitor = administered(caller, orgId, vendorId);
  // From the first save on, `rosterOf` returns the saved roster, and new default slots of the
  // event no longer reach this exhibitor.
  caller.backend.save('boothRoster', changed(rosterOf(caller.world, exhibitor), changes));
  return { roster: showRoster(caller, exhibitor, true) };
});

/** An exhibitor without a question of its own asks the event's. */
function showRoster(caller: Caller, exhibitor: Exhibitor, source: boolean) {
  const { world } = caller;
  // Compared in lower case so that `phoneItems` is dropped along with `items`.
  const roster = only(rosterOf(world, exhibitor), (field) => source || !field.toLowerCase().endsWith('items'));
  const { question, phoneQuestion, ...shown } = present(roster, caller, source);
  const { eventBoothConfig, eventPhoneBoothConfig } = present(recordIn(world.event, exhibitor.orgId, exhibitor.orgId), caller, false);
  return {
    ...shown,
    question: question || (eventBoothConfig?.question ?? undefined),
    phoneQuestion: phoneQuestion || (eventPhoneBoothConfig?.question ?? undefined),
  };
}
