/*
 * Declares the proposal screens of an event and opens them through `ScreenService`. The list and
 * the detail are opened as new entries of the history, whereas a change of tab replaces the
 * current entry.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProposalId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { SubmenuState } from '../states/route-enums';
import { OrgProposalRouteState, OrgRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

/**
 * Shared by all three screens, so the same menu entry stays selected on the list and on both tabs.
 * `ratings` adds only its submenu state.
 */
const inProposals = { ...inOrg, orgMenuState: OrgMenuState.PROPOSALS, title: $localize`:@@screens.proposals:Proposals` };

export const proposalScreens = {
  list: new Screen(OrgRouteState, 'proposal-lib.list', '/proposals', inProposals),
  detail: new Screen(OrgProposalRouteState, 'proposal-lib.detail', '/proposal/:proposalId', inProposals),
  ratings: new Screen(OrgProposalRouteState, 'proposal-lib.ratings', '/proposal/:proposalId/ratings', {
    ...inProposals,
    submenuState: SubmenuState.RATING,
  }),
};

@Injectable({ providedIn: 'root' })
export class ProposalLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(orgId: string): Promise<void> {
    return this.screens.open(proposalScreens.list, orgId);
  }

  gotoDetail({ orgId, proposalId }: OrgProposalId): Promise<void> {
    return this.screens.open(proposalScreens.detail, orgId, proposalId);
  }

  /** Switches between the tabs of a proposal: Back leads to where it was opened. */
  switchTo(tab: 'detail' | 'ratings', { orgId, proposalId }: OrgProposalId): Promise<void> {
    // The tab is used as a key of `proposalScreens`, so its names must match the keys there.
    // Unlike `open`, `replace` does not look for a dialog.
    return this.screens.replace(proposalScreens[tab], orgId, proposalId);
  }
}
