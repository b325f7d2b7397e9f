/*
 * Defines three settings cards of an event: its join codes, its access times and its links for
 * visitors without an account. Each field reads its value from the stored source and turns an
 * edited value into changes to send. A card can add a save of its own, a source of its own, or a
 * warning about who loses access. The factories inject their services at once and return the
 * function that does the work later, because inject() works only in an injection context.
 */
import { inject } from '@angular/core';
import { type AbstractControl, Validators } from '@angular/forms';
import type { StatusArray } from '@core/store/status-array';
import { wholeList } from '@core/store/whole-list';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { AnonConfigService, type OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import { OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { firstValueFrom } from 'rxjs';
import { lossOf } from '../card/loss-of';
import type { EventSource } from '../frame/console-page';
import { numberField, ownField, settingsCard, textField } from '../card/settings-card';
import { type AccessTimes, afterEnd, isAfterEnd, isOpenAt, lockedOut, readAccessTimes, sendAccessTimes } from './access-times';
import { isUnsaved, type VisitorLink, visitorLink } from './visitor-links';
import { VisitorLinksService } from './visitor-links.service';

interface AccessCode {
  readonly conferenceCode?: string;
  readonly personalCodeLength?: number;
}

export const accessCodeCard = settingsCard<EventSource, AccessCode>({
  title: $localize`:@@org_admin.config_lib.access_code:Join code`,
  help: 'GENERAL_EVENT_ACCESS_CODE',
  helpBox: 'GENERAL_EVENT_ACCESS_CODE',
  fields: {
    conferenceCode: textField({
      label: $localize`:@@org_admin.config_lib.access_code.event:Join code for the event`,
      hint: $localize`:@@org_admin.config_lib.access_code.event_hint:Without a code, people need an invitation or a ticket.`,
      maxlength: 40,
      read: ({ conferenceCode }) => conferenceCode,
      send: (conferenceCode) => ({ conferenceCode }),
    }),
    personalCodeLength: numberField<number, EventSource, AccessCode>({
      label: $localize`:@@org_admin.config_lib.access_code.personal_length:Personal code length`,
      hint: $localize`:@@org_admin.config_lib.access_code.personal_length_hint:Invited people get a code of their own, with 4 to 20 characters.`,
      required: true,
      min: 4,
      validators: [Validators.max(20)],
      // The length has to be from 4 to 20: min sets the lower bound and the validator the upper
      // one. Both 4 and 20 are accepted.
      read: ({ personalCodeLength }) => personalCodeLength,
      send: (personalCodeLength) => ({ personalCodeLength }),
    }),
  },
  save: () => {
    const organizations = inject(OrganizationService);
    // Takes the current values instead of the changes, because the one call carries both the code
    // and the length, even if only one of them was edited. Spaces around the code are cut, so '
    // EXPO ' is sent as 'EXPO'.
    return (orgId, _changes, { conferenceCode, personalCodeLength }) =>
      organizations.updateConferenceCode(orgId, String(conferenceCode).trim(), Number(personalCodeLength));
  },
});

export const accessTimesCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.access_times:Access times`,
  fields: {
    openingDate: ownField<AccessTimes>({
      label: '',
      read: readAccessTimes,
      send: sendAccessTimes,
    }),
  },
  // Compares the stored times with those in the form at the current moment. No promise is returned
  // if nobody is concerned, otherwise a single one for the whole text, which is empty if neither
  // participants nor visitors turn out to lose anything.
  losses: () => {
    const [people, links] = [inject(OrgProfileGridService), inject(AnonConfigService)];
    const [clocks, time] = [inject(ClockService), inject(CurrentTimeFacade)];
    return ({ from, values }) => {
      const [before, times] = [readAccessTimes(from), values['openingDate'] as AccessTimes];
      const concerned = lockedOut(before, times, time.now);
      if (!concerned) return [];
      const ofParticipants = lossOf(
        firstValueFrom(people.count(from.orgId, concerned)),
        (count) =>
          $localize`:@@org_admin.losses.locked_out:Participants who are locked out at once, unless they organise the event: ${count}:count:.`,
      );
      // Early access is for participants alone.
      const ofVisitors =
        from.isAnonymousAccessEnabled && isOpenAt(before, time.now)
          ? lossOf(
              wholeList(links.list(from.orgId, true)).then((it) => it?.length),
              () => $localize`:@@org_admin.losses.locked_out.visitors:Visitors without an account are locked out.`,
            )
          : '';
      // Reached only once somebody is concerned. The exclamation mark is no check at runtime: the
      // code relies on a general opening time being set here.
      const opening = clocks.of(from).dateTimeAndZone(times.general!);
      const opensLater = $localize`:@@org_admin.losses.locked_out.until:The event opens for everybody on ${opening}:time:.`;
      // Both counts have been started above, so they run side by side. Empty sentences are dropped
      // first, and the opening time is added only if a loss remains. With 3 participants and an
      // event that was still closed to visitors, the text is the participants' sentence followed
      // by the opening time.
      const describe = async () => {
        const losses = (await Promise.all([ofParticipants, ofVisitors])).filter(Boolean);
        return losses.length ? [...losses, opensLater, ...(isAfterEnd(times, from) ? [afterEnd] : [])].join(' ') : '';
      };
      return [describe()];
    };
  },
});

/**
 * Links marked as removed need no name, since they are about to be deleted. A name of spaces alone
 * counts as missing. An empty list is valid, but a null value is an error.
 */
const hasNames = ({ value }: AbstractControl<readonly VisitorLink[] | null>) =>
  value?.every(({ name, isRemoved }) => isRemoved || name.trim()) ? null : { emptyName: true };

export const visitorLinksCard = settingsCard<StatusArray<OrgAnonConfigModel>, object>({
  title: $localize`:@@org_admin.config_lib.non_registered_access.links:Links for visitors without an account`,
  help: 'NON_REGISTERED_MIVORA_ACCESS',
  helpBox: 'NON_REGISTERED_MIVORA_ACCESS',
  fields: {
    links: ownField<readonly VisitorLink[], StatusArray<OrgAnonConfigModel>, object>({
      label: '',
      validators: [hasNames],
      read: ({ array }) => array.map(visitorLink),
      // Adds nothing to the card's changes, because the save below works from the links
      // themselves.
      send: () => ({}),
      // Every link carries its own stored state, so the list is compared with that and not with an
      // earlier list. A removed or new link also counts as a difference.
      isSame: (links) => !links.some(isUnsaved),
    }),
  },
  source: () => {
    const configs = inject(AnonConfigService);
    return (orgId) => ({ stored: configs.list(orgId, true), retry: () => configs.retryList(orgId) });
  },
  save: () => {
    const links = inject(VisitorLinksService);
    // The service has to be the same instance that the table of links injects. Otherwise the table
    // would not hear of the results and would go on showing the links as unsaved.
    return (orgId, _changes, values) => links.save(orgId, values['links'] as readonly VisitorLink[]);
  },
});
