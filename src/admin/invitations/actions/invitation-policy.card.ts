/*
 * Describes the settings card for invitations as data. Its fields read from one joint source, the
 * event and the settings of its invitations, and write changes that are split in the same way.
 * `source` joins the two stores, and `save` hands each half of the changes back to the service it
 * belongs to. If the sending policy is among the changes, a confirmation comes before anything is
 * written, and declining it ends the save with an error message.
 */
import { inject } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import { type InviteConfigChanges, InviteSendPolicy } from '@repositories/invite/invite.api';
import { type InviteConfigModel, InviteConfigService } from '@repositories/invite/invite-config.service';
import { InviteService } from '@repositories/invite/invite.service';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { combineLatest, defer, map, type Observable, of, switchMap } from 'rxjs';
import { jointChange } from '../../card/joint-change';
import { choice, settingsCard, toggle } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';
import { warningTitle } from '../mail-question';
import { automationWarning, inviteConfigChange } from './automation';

/**
 * What the fields read from. It exists only once both parts are loaded and normal, so no field has
 * to check for that.
 */
interface Source {
  readonly event: EventSource;
  readonly config: InviteConfigModel;
}

/** One setting belongs to the event, the rest to its invitations. */
interface Changes {
  readonly event?: OrganizationFields;
  readonly config?: InviteConfigChanges;
}

/** `missing` says what the event does not have that the switch needs. */
function configToggle(
  name: 'attachIcal' | 'isAutoBooking' | 'isTicketEmbedded',
  label: string,
  missing: (event: EventSource) => string = () => '',
) {
  // The name is both the property read from the settings and the key of the change, so it must be
  // spelled alike in `InviteConfigModel` and `InviteConfigChanges`.
  return toggle<Source, Changes>({
    label,
    hint: (_, { event }) => missing(event),
    read: ({ config }) => config[name],
    send: (isOn) => ({ config: { [name]: isOn } }),
  });
}

/** What invitations do, and when they are sent. */
export const invitationPolicyCard = settingsCard<Source, Changes>({
  title: $localize`:@@org_admin.config_lib.invite_feature:Invitation policy`,
  fields: {
    attachIcal: configToggle(
      'attachIcal',
      $localize`:@@org_admin.config_lib.invite_feature.ical:Attach a calendar file with the event's dates`,
      ({ occurs }) => (occurs.isEmpty() ? $localize`:@@org_admin.config_lib.invite_feature.no_dates:The event has no dates yet.` : ''),
    ),
    isAutoBooking: configToggle(
      'isAutoBooking',
      $localize`:@@org_admin.config_lib.invite_feature.auto_booking:Book the sessions of the invitation when somebody joins`,
    ),
    isTicketEmbedded: configToggle(
      'isTicketEmbedded',
      $localize`:@@org_admin.config_lib.invite_feature.ticket:Put the ticket into the email`,
      ({ tickets }) =>
        tickets.size()
          ? ''
          : $localize`:@@org_admin.config_lib.invite_feature.no_ticket_tags:The event has no tags under “Access by ticket” yet.`,
    ),
    isForceJoinEnabled: toggle<Source, Changes>({
      label: $localize`:@@org_admin.config_lib.invite_feature.force_join:Add invited people who have an account to the event straight away`,
      read: ({ event }) => event.ticketingConfig.isForceJoinEnabled,
      // This switch is stored with the event, so it fills the `event` half and cannot use
      // `configToggle`, which writes to `config`.
      send: (isForceJoinEnabled) => ({ event: { ticketingConfig: { isForceJoinEnabled } } }),
    }),
    inviteSendPolicy: choice<InviteSendPolicy, Source, Changes>({
      label: $localize`:@@org_admin.config_lib.invite_feature.invite_policy:Sending`,
      choices: [
        {
          value: InviteSendPolicy.MANUAL,
          label: $localize`:@@org_admin.config_lib.invite_feature.invite_policy.option.manual:Manually send Invites`,
        },
        {
          value: InviteSendPolicy.AUTOMATIC,
          label: $localize`:@@org_admin.config_lib.invite_feature.invite_policy.option.automatic:Automatically send Invites`,
        },
      ],
      read: ({ config }) => config.sendPolicy,
      // The card works with the enum value, while the change carries its JSON form.
      send: (policy) => ({ config: { inviteSendPolicy: InviteSendPolicy.toJson(policy) } }),
    }),
  },
  // The outer function injects and so needs an injection context; the inner one is called with the
  // event's id. `combineLatest` waits until both stores have emitted. An event that is not normal
  // is passed on as it is, then settings that are not normal, and only two normal models become a
  // pair. If both fail, the card thus learns of the event first.
  source: () => {
    const [events, configs] = [inject(OrganizationService), inject(InviteConfigService)];
    return (orgId) => ({
      stored: combineLatest([events.organizationSource(orgId, true), configs.inviteConfigModel(orgId, true)]).pipe(
        map(([event, config]) => (!event?.isNormal() ? event : !config?.isNormal() ? config : { event, config })),
      ),
      // Either store may be the one that failed, and the card does not tell which, so both are
      // reloaded.
      retry: () => {
        events.reload([orgId]);
        configs.reload([orgId]);
      },
      readAnew: () => configs.readAnew(orgId),
    });
  },
  save: () => {
    const [events, invites] = [inject(OrganizationService), inject(InviteService)];
    const [changeConfig, confirmation] = [inviteConfigChange(), inject(ConfirmationDialogService)];
    // A half without changes stays undefined through `&&`, so no request is prepared for it.
    const update = (orgId: string, { event, config }: Changes) =>
      jointChange([event && events.update(orgId, event), config && changeConfig(orgId, config)]);
    // The dialog's promise rejects when it is not confirmed. Both outcomes are turned into a
    // boolean here, so that declining is an answer and not a failure of the stream.
    const isSure = async (orgId: string, policy: InviteSendPolicy) => {
      const text = await automationWarning(invites, orgId, policy);
      return confirmation.open({ title: warningTitle, text }).then(
        () => true,
        () => false,
      );
    };
    // The third argument holds the enum value that the warning needs, whereas `changes` has the
    // policy in its JSON form.
    return (orgId, changes, { inviteSendPolicy }) => {
      // Without a new policy there is nothing to confirm, and the changes are saved directly.
      if (!changes.config?.inviteSendPolicy) return update(orgId, changes);
      const message = $localize`:@@org_admin.config_lib.invite_feature.not_saved:Nothing has been saved yet.`;
      // `defer` opens the dialog on subscription, not when the save is merely prepared. The answer
      // covers the whole set of changes: if the calendar switch and the policy were changed
      // together and the organiser declines, neither is written.
      return defer(() => isSure(orgId, inviteSendPolicy as InviteSendPolicy)).pipe(
        switchMap((isSure): Observable<Mutation> => (isSure ? update(orgId, changes) : of({ status: 'ERROR', message }))),
      );
    };
  },
});
