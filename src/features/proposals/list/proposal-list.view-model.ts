/*
 * Combines the organization, its proposals and their authors into one view of the list, and
 * handles opening a proposal and retrying. The organization decides on the title, the labels of
 * the topics, and whether proposals are taken at all; the list supplies the rows and the loading
 * state. `withAuthors` pairs the proposals with profiles before the two sides meet in `view`.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProposalId } from '@core/ids/org-ids';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ProposalLibRouteService, proposalScreens } from '@navigation/screens/proposal-lib-route.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type ProposalProjection, ProposalService } from '@repositories/proposal/proposal.service';
import type { EmptyText } from '@ui-kit/directory/directory-list.component';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';

export interface ProposalRow {
  readonly orgProposalId: OrgProposalId;
  readonly name: string;
  readonly topic?: string;
  /** Undefined while it loads, and for somebody whom the user does not get to see. */
  readonly author?: OrgProfileProjection;
}

export interface ProposalListView {
  readonly title: string;
  readonly rows: readonly ProposalRow[];
  readonly isLoading: boolean;
  /**
   * Stays false when the event takes no proposals, so that no error is shown for a list nobody
   * would see.
   */
  readonly hasFailed: boolean;
  /** What stands in place of an empty list. */
  readonly empty?: EmptyText;
  readonly header: MobileHeader;
}

export type ProposalListEvent = { readonly type: 'OPEN'; readonly orgProposalId: OrgProposalId } | { readonly type: 'RETRY' };

const noProposals: EmptyText = {
  heading: $localize`:@@proposal_lib.list.empty:No proposals yet`,
  text: $localize`:@@proposal_lib.list.empty_text:They appear here once the organisers publish them. Ask the organisers how to hand one in.`,
};

/**
 * For organisers, who can do something about the empty list themselves.
 */
const nonePublished: EmptyText = {
  heading: noProposals.heading,
  text: $localize`:@@proposal_lib.list.none_published_text:People hand them in outside the app. They appear here as soon as you publish them in the administration.`,
};

/**
 * Shared with the proposal page, which shows the same text for OFF.
 */
export const switchedOff: EmptyText = {
  heading: $localize`:@@proposal_lib.list.off:This event takes no proposals`,
  text: $localize`:@@proposal_lib.list.off_text:The organisers have switched them off.`,
};

/** What participants have proposed for the programme of an event. */
@Injectable()
export class ProposalListViewModel {
  private readonly proposals = inject(ProposalService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly routes = inject(ProposalLibRouteService);
  private readonly screen = injectScreen(proposalScreens.list);
  private readonly orgId = this.screen.params.orgId;

  readonly isPhone = this.screen.isPhone;

  /**
   * The list travels together with the rows made from it, so status and rows belong to the same
   * state. A newer list makes `switchMap` drop the authors of the older one. As `combineLatest`
   * waits for both sides, the profile stream has to emit for an empty list too, or the text for an
   * empty list would never appear.
   */
  readonly view: Observable<ProposalListView> = combineLatest([
    this.organizations.organizationModel(this.orgId, true),
    this.proposals.list(this.orgId, true).pipe(switchMap((list) => this.withAuthors(list.array).pipe(map((rows) => ({ list, rows }))))),
  ]).pipe(
    map(([org, { list, rows }]) => {
      // `||` and not `??`, so a blank tab name falls back to the title of the screen as well.
      const title = org?.proposalTab || this.screen.title;
      // As long as the organization has not loaded, proposals count as enabled. If they are off,
      // the rows are hidden and `switchedOff` is shown whatever the status. Otherwise a text
      // appears only for a COMPLETE list with 0 rows: `nonePublished` for an admin, `noProposals`
      // for others. A list that is loading or has failed gets none.
      const isOff = !!org?.isNormal() && !org.isProposalEnabled;
      return {
        title,
        rows: (isOff ? [] : rows).map(([{ orgProposalId, name, topic = '' }, author]) => ({
          orgProposalId,
          name,
          topic: org?.topicLabels.get(topic),
          author: author?.isNormal() ? author : undefined,
        })),
        isLoading: list.isLoading,
        hasFailed: list.status === 'ERROR' && !isOff,
        empty: isOff ? switchedOff : list.status !== 'COMPLETE' || rows.length ? undefined : org?.iAmAdmin ? nonePublished : noProposals,
        header: { title, showGoBackButton: true },
      };
    }),
  );

  handle(event: ProposalListEvent): void {
    switch (event.type) {
      case 'OPEN':
        return void this.routes.gotoDetail(event.orgProposalId);
      case 'RETRY':
        return this.proposals.retryList(this.orgId);
    }
  }

  /**
   * Proposals and profiles are matched by index, which relies on the profiles coming back in the
   * order of the requested authors, with a gap where one is not available. Two proposals of the
   * same author simply request that author twice.
   */
  private withAuthors(proposals: readonly ProposalProjection[]) {
    const authors = proposals.map(({ author }) => author);
    return this.profiles
      .orgProfileProjectionArray(authors, true)
      .pipe(map((profiles) => proposals.map((proposal, i) => [proposal, profiles[i]] as const)));
  }
}
