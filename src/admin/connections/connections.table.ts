/*
 * Describes the table of connected accounts: its columns, their widths and how each cell gets its
 * text from a connection. The cells for service and status go through the label functions, and
 * statusLabel also serves the component.
 */
import { log } from '@core/log/logger';
import { ConnectionType } from '@repositories/connection/connection-type';
import type { ConnectionModel } from '@repositories/connection/connection.service';
import type { AdminTable } from '../table/admin-table';

/**
 * Keyed by plain text, so that a type without a label can be looked up too; it then gives
 * undefined.
 */
const typeLabels: Readonly<Record<string, string>> = {
  [ConnectionType.LOGMEIN]: $localize`:@@org_admin.config_lib.connection_label_type.log_me_in:LogMeIn`,
  [ConnectionType.ZOOM]: $localize`:@@org_admin.config_lib.connection_label_type.zoom:Zoom`,
  [ConnectionType.VIMEO]: $localize`:@@org_admin.config_lib.connection_label_type.vimeo:Vimeo`,
};

/** A service that this version does not know is shown by its name in the backend. */
export function typeLabel(type: string): string {
  // The log entry does not stop anything: the type itself is still returned and shown.
  if (!typeLabels[type]) log.error('case not handled', type);
  return typeLabels[type] ?? type;
}

export function statusLabel(isOk: boolean): string {
  return isOk ? $localize`:@@ok:OK` : $localize`:@@org_admin.config_lib.connection_label_type.status_error:Error`;
}

export const connectionsTable: AdminTable<ConnectionModel> = {
  key: 'CONNECTION',
  // The connection's own id is enough, as the rows are those of one organisation.
  rowId: ({ orgConnectionId }) => orgConnectionId.connectionId,
  columns: [
    { id: 'name', title: $localize`:@@org_admin.config_lib.connection.account:Account`, width: 320, value: ({ name }) => name },
    {
      id: 'type',
      title: $localize`:@@org_admin.config_lib.connection.service:Service`,
      width: 140,
      value: ({ connectionType }) => typeLabel(connectionType),
    },
    {
      id: 'status',
      title: $localize`:@@org_admin.config_lib.connection.status:Status`,
      width: 140,
      value: ({ isOk }) => statusLabel(isOk),
    },
  ],
};
