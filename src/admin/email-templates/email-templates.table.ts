import type { Clock } from '@core/time/clock';
import type { EmailTemplateModel } from '@repositories/email-template/email-template.service';
import { targetGroupLabels } from '../email-editor/target-groups';
import type { AdminTable, TableColumn } from '../table/admin-table';

/** The templates of an event, or those of an agency, which are never sent. */
export function emailTemplatesTable(clock: Clock, isOfEvent: boolean): AdminTable<EmailTemplateModel> {
  const width = clock.isAway ? 235 : 172;
  const sentAt: TableColumn<EmailTemplateModel> = {
    id: 'sentAt',
    title: $localize`:@@agency_admin.email_template_grid_lib.sent:Sent`,
    width,
    value: (template) => template.sentAt,
    text: (template) => (template.sentAt ? clock.dateTimeAndZone(template.sentAt) : ''),
  };
  return {
    key: 'AGENCY_EMAIL_TEMPLATE_GRID',
    rowId: (template) => template.getId().emailId,
    commandsWidth: isOfEvent ? 100 : undefined,
    columns: [
      {
        id: 'name',
        title: $localize`:@@agency_admin.email_template_grid_lib.name:Name`,
        width: 220,
        isTitle: true,
        value: ({ name }) => name,
      },
      {
        id: 'templateId',
        title: $localize`:@@agency_admin.email_template_grid_lib.id:Template ID`,
        width: 95,
        isHidden: isOfEvent, // with it, a window of 1280 pixels would not show when the email was sent
        value: (template) => template.getId().emailId,
      },
      {
        id: 'emailSendPolicy',
        title: $localize`:@@agency_admin.email_template_grid_lib.send_policy:Sending`,
        width: 130,
        isHidden: !isOfEvent || clock.isAway, // the names of time zones take its space
        value: ({ emailSendPolicy }) => sendPolicyLabel(emailSendPolicy),
      },
      {
        id: 'targetGroup',
        title: $localize`:@@agency_admin.email_template_grid_lib.target_group:Recipients`,
        width: clock.isAway ? 205 : 220,
        value: ({ targetGroup }) => targetGroupLabels[targetGroup],
      },
      {
        id: 'lastEdit',
        title: $localize`:@@agency_admin.email_template_grid_lib.last_edit:Last edit`,
        width,
        value: ({ mtime }) => mtime,
        text: ({ mtime }) => clock.dateTimeAndZone(mtime),
      },
      ...(isOfEvent ? [sentAt] : []),
    ],
  };
}

/** Others come from newer versions, and have no words yet. */
function sendPolicyLabel(policy: string): string {
  return policy === 'ONE_TIME' ? $localize`:@@agency_admin.email_template_grid_lib.one_time:Once per person` : policy;
}
