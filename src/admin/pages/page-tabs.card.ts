import { inject } from '@angular/core';
import { deletedTags, type LabelEntry, labelListField } from '../card/label-entry';
import { lossOf } from '../card/loss-of';
import { settingsCard } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { withTabs } from './page-menu';
import { PageMenuService } from './page-menu.service';

interface TabChanges {
  readonly tabs?: readonly LabelEntry[];
}

/** The tabs themselves. Their pages are put in order below, and in the form of a page. */
export const pageTabsCard = settingsCard<EventSource, TabChanges>({
  title: $localize`:@@org_admin.page_lib.tab_headers:Tab headers`,
  help: 'PAGE_MENU_EDITOR',
  helpBox: 'PAGE_MENU_EDITOR',
  fields: {
    tabs: labelListField({
      label: $localize`:@@org_admin.page_lib.tab_headers:Tab headers`,
      read: ({ pageMenuSource }) =>
        pageMenuSource.menu.map(({ id, icon, labelSource }) => ({ tag: id, icon, label: labelSource, isOn: false })),
      send: (tabs) => ({ tabs }),
    }),
  },
  losses:
    () =>
    ({ from: { pageMenuSource }, ...change }) => {
      const deleted = deletedTags(change, 'tabs');
      const pagesOf = (tabs: typeof pageMenuSource.menu) => tabs.flatMap(({ pages }) => pages);
      const kept = pagesOf(pageMenuSource.menu.filter(({ id }) => !deleted.includes(id)));
      const lost = new Set(pagesOf(pageMenuSource.menu).filter((it) => !kept.includes(it)));
      return [
        lossOf(
          lost.size,
          (count) =>
            $localize`:@@org_admin.page_lib.tab_headers.loss:Pages that leave the menu: ${count}:count:. Whoever has the link to one can still read it.`,
        ),
      ];
    },
  save: () => {
    const menus = inject(PageMenuService);
    return (orgId, { tabs = [] }) => menus.change(orgId, (menu) => withTabs(menu, tabs, orgId));
  },
});
