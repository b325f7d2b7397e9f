import { inject } from '@angular/core';
import { numberText } from '@core/locale/number-text';
import { OrganizationService } from '@repositories/organization/organization.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { firstValueFrom } from 'rxjs';
import { type LabelEntry, labelListField } from '../card/label-entry';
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
  save: () => {
    const [menus, organizations, deletion] = [inject(PageMenuService), inject(OrganizationService), inject(DeletionService)];
    const lossOf = async (orgId: string, tabs: readonly LabelEntry[]) => {
      const event = await firstValueFrom(organizations.organizationSource(orgId, false));
      const menu = event?.isNormal() ? event.pageMenuSource.menu : [];
      const isKept = ({ id }: (typeof menu)[number]) => tabs.some(({ tag }) => tag === id);
      const kept = new Set(menu.filter(isKept).flatMap(({ pages }) => pages));
      const count = new Set(menu.flatMap(({ pages }) => pages).filter((it) => !kept.has(it))).size;
      return count
        ? $localize`:@@org_admin.page_lib.tab_headers.loss:Pages that leave the menu: ${numberText(count)}:count:. Whoever has the link to one can still read it.`
        : '';
    };
    return (orgId, { tabs = [] }) =>
      deletion.saveIfAgreed(
        () => lossOf(orgId, tabs),
        () => menus.change(orgId, (menu) => withTabs(menu, tabs, orgId)),
      );
  },
});
