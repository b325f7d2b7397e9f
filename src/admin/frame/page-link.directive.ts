import { computed, Directive, inject, input } from '@angular/core';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import type { ParamsOf } from '@navigation/states/state-params';
import { UIRouter } from '@uirouter/angular';
import { adminOrgId } from './admin-org-id';

/** Leads to another page of the console: `<a mvPageLink="ORG_SETTINGS">Settings</a>`. */
@Directive({ selector: 'a[mvPageLink]', host: { '[href]': 'address()' } })
export class PageLinkDirective {
  readonly page = input.required<OrgAdminMenuItem>({ alias: 'mvPageLink' });

  /** The event, if it is not the one whose console is open. */
  readonly mvPageLinkOf = input<string>();

  private readonly states = inject(UIRouter).stateService;
  private readonly orgId = adminOrgId();
  protected readonly address = computed(() => {
    const params: ParamsOf<'ngx-org-admin-layout.open'> = { orgId: this.mvPageLinkOf() ?? this.orgId, item: this.page() };
    return this.states.href('ngx-org-admin-layout.open', params);
  });
}
