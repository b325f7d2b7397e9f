import type { Clock } from '@core/time/clock';
import { PageType } from '@repositories/organization/menu-config';
import { type AdminTable, timeWidth } from '../table/admin-table';
import type { PageSource } from './page-groups';

/** In the order in which the form offers them. */
export const pageTypes: readonly { readonly value: PageType; readonly label: string }[] = [
  { value: PageType.IFRAME, label: $localize`:@@org_admin.page_lib.page_type.iframe:IFrame` },
  { value: PageType.INFO, label: $localize`:@@org_admin.page_lib.page_type.info:Info` },
  { value: PageType.MAP, label: $localize`:@@org_admin.page_lib.page_type.map:Map` },
  { value: PageType.IMAGE, label: $localize`:@@org_admin.page_lib.page_type.image:Image` },
];

const typeLabel = ({ pageType }: PageSource) => pageTypes.find(({ value }) => value === pageType)?.label ?? '';

/** `order`: the pages of a tab, which have an order of their own. */
export function pagesTable(clock: Clock, order?: readonly PageSource[]): AdminTable<PageSource> {
  const place: AdminTable<PageSource>['columns'][number] = {
    ...{ id: 'order', title: $localize`:@@org_admin.rooms.order:Order`, width: 90, align: 'end' },
    value: (page) => order?.indexOf(page),
    text: (_page, index) => `${index + 1}`,
  };
  return {
    key: 'ORG_PAGE_GRID',
    rowId: ({ orgPageId }) => orgPageId.pageId,
    ...(order && { orderOf: (page) => order.indexOf(page) }),
    columns: [
      ...(order ? [place] : []),
      {
        ...{ id: 'title', title: $localize`:@@org_admin_page_lib.grid.custom_tab.sub_tab_header:Sub tab header`, width: 240 },
        ...{ isTitle: true, isPerLocale: true, isHidden: false },
        value: ({ titleSource }) => titleSource,
        filter: { kind: 'TEXT' },
      },
      {
        ...{ id: 'type', title: $localize`:@@org_admin.page_lib.page_form.classification.page_type.label:Page type`, width: 110 },
        value: typeLabel,
        filter: { kind: 'LABEL', label: typeLabel },
      },
      {
        ...{ id: 'lastEdited', title: $localize`:@@org_admin.page_lib.last_edited:Last edited`, width: timeWidth(clock) },
        value: ({ mtime }) => mtime,
        text: ({ mtime }) => (mtime.getTime() ? clock.dateTimeAndZone(mtime) : ''),
      },
    ],
  };
}
