/*
 * Describes the columns of the table of visitor links, each with a function that takes its plain
 * value from a link. Sorting is switched off in every column.
 */
import type { AdminTable } from '../table/admin-table';
import type { VisitorLink } from './visitor-links';

export const visitorLinksTable: AdminTable<VisitorLink> = {
  key: 'NON_REGISTERED_ACCESS',
  // The key exists before a link is stored, so new rows can be told apart too. Editing a link does
  // not alter it.
  rowId: ({ key }) => key,
  columns: [
    {
      id: 'accessName',
      title: $localize`:@@org_admin.config_lib.non_registered_access.name:Name`,
      width: 180,
      isTitle: true,
      isSortable: false,
      value: ({ name }) => name,
    },
    {
      id: 'ticketType',
      title: $localize`:@@ticket_category:Ticket Category`,
      width: 140,
      isSortable: false,
      // Undefined if the link gives no ticket. Further categories, such as the second of
      // ['visitor', 'business'], do not appear here.
      value: ({ tickets }) => tickets[0],
    },
    {
      id: 'registrationOption',
      title: $localize`:@@org_admin.config_lib.non_registered_access.registration:Registration`,
      width: 210,
      isSortable: false,
      value: ({ registrationOption }) => registrationOption,
    },
    {
      id: 'accessLink',
      title: $localize`:@@org_admin.config_lib.non_registered_access.access_link:Access link`,
      width: 145,
      isSortable: false,
      // The address as stored, and undefined until the link has been saved.
      value: ({ stored }) => stored?.url,
    },
    {
      id: 'orgMenu',
      title: $localize`:@@org_admin.config_lib.non_registered_access.org_menu:Event menu`,
      width: 115,
      isSortable: false,
      value: ({ isOrgMenuEnabled }) => isOrgMenuEnabled,
    },
    {
      id: 'loginOption',
      title: $localize`:@@org_admin.config_lib.non_registered_access.login:Login with`,
      width: 130,
      isSortable: false,
      value: ({ loginOrgSubscription }) => loginOrgSubscription,
    },
  ],
};
