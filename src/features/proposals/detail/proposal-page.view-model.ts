/*
 * Turns the streams of the repositories into what the proposal page shows, and the events of the
 * page into calls of services. `view` first decides from the organization whether proposals are
 * switched off; if not, it follows the proposal through `shown` and `detail`, where the viewer,
 * the author and unsaved stars are joined in. `ratings` is a separate stream, which requests the
 * ratings when it is subscribed to, when the proposal changes and after a retry. Both start from
 * the same `proposal` stream, whose id comes from the parameters of the screen.
 */
import { inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import { OrgProfileId, OrgProposalFileId, OrgProposalId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import type { FormattedText } from '@core/values/formatted-text';
import { makePersonItemView, type StaffAction, type StaffItemView } from '@features/participants/shared/contact/staff-item';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ProposalLibRouteService, proposalScreens } from '@navigation/screens/proposal-lib-route.service';
import { SubmenuState } from '@navigation/states/route-enums';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type ProposalModel, ProposalService } from '@repositories/proposal/proposal.service';
import { FileDownloadService } from '@ui-kit/file-transfer/file-download.service';
import { maxStars, StarChoices } from '@ui-kit/rating/star-choices';
import { combineLatest, distinctUntilChanged, map, type Observable, of, startWith, Subject, switchMap } from 'rxjs';

export interface ProposalFile {
  readonly id: OrgProposalFileId;
  readonly name: string;
  readonly size: number;
}

export interface ProposalView {
  readonly name: string;
  /** Only its author and the organisers see it. */
  readonly isUnpublished: boolean;
  /**
   * The label of the topic, not its key; undefined if the organization is not there yet or has no
   * label for it.
   */
  readonly topic?: string;
  readonly picture?: string;
  readonly description: FormattedText;
  readonly files: readonly ProposalFile[];
  /**
   * Undefined until the profile of the author has arrived as a normal one.
   */
  readonly author?: StaffItemView;
  /** The user's own, from 0 to 5; undefined for somebody who cannot rate, as the author. */
  readonly ownStars?: number;
  /** Organisers see who has rated it how. */
  readonly hasRatings: boolean;
}

export interface RatingRow {
  /** Undefined while it loads, and for somebody who has left the event. */
  readonly person?: OrgProfileProjection;
  /**
   * Kept apart from `person`, so that a row can be tracked and opened even without a profile.
   */
  readonly orgProfileId: OrgProfileId;
  readonly stars: number;
}

export interface ProposalPageView {
  /** OFF: the event takes no proposals any more. */
  readonly proposal: ProposalView | Absence | 'OFF';
  /**
   * Titled with the name of the proposal, or with the title of the screen as long as there is only
   * a state such as LOADING to show.
   */
  readonly header: MobileHeader<ProposalPageEvent>;
}

/**
 * Everything the page, its header and the list of ratings can ask for; `handle` is the one place
 * that acts on it.
 */
export type ProposalPageEvent =
  | { readonly type: 'GO_BACK' | 'OPEN_LIST' | 'RETRY' | 'RETRY_RATINGS' }
  | { readonly type: 'SHOW'; readonly tab: 'detail' | 'ratings' }
  | { readonly type: 'RATE'; readonly stars: number }
  | { readonly type: 'DOWNLOAD'; readonly file: OrgProposalFileId }
  | { readonly type: 'PERSON'; readonly action: StaffAction };

/** A proposal, or who has rated it. */
@Injectable()
export class ProposalPageViewModel {
  private readonly proposals = inject(ProposalService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly viewers = inject(ViewerService);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly downloads = inject(FileDownloadService);
  private readonly routes = inject(ProposalLibRouteService);
  private readonly history = inject(HistoryRouteService);
  /**
   * Holds stars that were chosen but are not yet part of the proposal; `detail` lets them take
   * precedence over the stored rating.
   */
  private readonly choices = new StarChoices((id: OrgProposalId, score) => this.proposals.rate(id, score));
  /**
   * Read once, when the page is created; `detail` compares it with the author.
   */
  private readonly ownProfileId = inject(LoginService).profileId();

  private readonly screen = injectScreen(proposalScreens.detail);
  readonly isPhone = this.screen.isPhone;
  /**
   * Fixed for the life of the view model, as it is read from the screen only once.
   */
  readonly isRatings = this.screen.submenuState === SubmenuState.RATING;
  readonly orgProposalId = OrgProposalId.make(this.screen.params.orgId, this.screen.params.proposalId);

  private readonly proposal = this.proposals.proposalModel(this.orgProposalId, true);
  /**
   * Each emission makes `ratings` request again, even though the proposal has not changed.
   */
  private readonly attempts = new Subject<void>();

  /**
   * An organization that is not loaded, or not normal, does not count as switched off, so the
   * proposal is shown meanwhile. `distinctUntilChanged` is needed because the organization emits
   * for other changes too, and without it `switchMap` would subscribe to the proposal afresh each
   * time.
   */
  readonly view: Observable<ProposalPageView> = this.organizations.organizationModel(this.screen.params.orgId, true).pipe(
    map((organization) => !!organization?.isNormal() && !organization.isProposalEnabled),
    distinctUntilChanged(),
    switchMap((isOff) => (isOff ? of('OFF' as const) : this.shown())),
    map((proposal) => ({
      proposal,
      header: {
        title: typeof proposal === 'string' ? this.screen.title : proposal.name,
        hasOwnHeading: typeof proposal !== 'string',
        showGoBackButton: true,
        backEvent: { type: 'GO_BACK' },
      },
    })),
  );

  /** Read anew whenever the proposal changes. */
  readonly ratings: Observable<readonly RatingRow[] | Absence> = combineLatest([
    this.proposal.pipe(
      map((it) => it?.mtime.getTime()),
      distinctUntilChanged(),
    ),
    this.attempts.pipe(startWith(undefined)),
  ]).pipe(
    switchMap(() => this.proposals.ratings(this.orgProposalId)),
    switchMap((reply): Observable<readonly RatingRow[] | Absence> => {
      // Only the ending of the reason is compared, so it may have any prefix. Every other failure,
      // also one without a reason, becomes FAILED.
      if (!reply.success) return of(reply.reason?.endsWith('.FORBIDDEN') ? 'FORBIDDEN' : 'FAILED');
      // In the order of the ratings: below, the profile and the id of a rating are found by its
      // index.
      const ids = reply.ratings.map(({ profileId }) => OrgProfileId.make(this.orgProposalId.orgId, profileId));
      return this.profiles.orgProfileProjectionArray(ids, true).pipe(
        map((people) =>
          reply.ratings.map(({ rating }, i) => {
            const person = people[i];
            // Ratings of others come on a scale on which 20 is one star, so 80 gives 4 stars. The
            // user's own rating in `detail` has another scale.
            return { person: person?.isNormal() ? person : undefined, orgProfileId: ids[i]!, stars: rating / 20 };
          }),
        ),
      );
    }),
  );

  /**
   * The `void` operators discard what the services return, such as promises, so callers cannot
   * wait for an event to be done.
   */
  handle(event: ProposalPageEvent): void {
    switch (event.type) {
      case 'GO_BACK':
        // The list is handed over as a callback, so it is not opened here directly.
        return void this.history.back(() => this.openList());
      case 'OPEN_LIST':
        return void this.openList();
      case 'RETRY':
        return this.proposals.reload([this.orgProposalId]);
      case 'RETRY_RATINGS':
        // The modification time stays the same, but `combineLatest` emits again, and `switchMap`
        // drops a request that is still running.
        return this.attempts.next();
      case 'SHOW':
        return void this.routes.switchTo(event.tab, this.orgProposalId);
      case 'RATE':
        return void this.choices.choose(this.orgProposalId, event.stars);
      case 'DOWNLOAD':
        return void this.downloads.download(event.file);
      case 'PERSON':
        return void this.contactActions.handle(event.action);
    }
  }

  private openList(): Promise<void> {
    return this.routes.gotoList(this.orgProposalId.orgId);
  }

  /**
   * Follows the proposal for as long as the page is open. One that is missing, loading or
   * otherwise not normal is translated to its absence, which ends the subscription to the details
   * of the former one.
   */
  private shown(): Observable<ProposalView | Absence> {
    return this.proposal.pipe(switchMap((proposal) => (proposal?.isNormal() ? this.detail(proposal) : of(absenceOf(proposal)))));
  }

  /**
   * Emits once the viewer, the author's profile and the unsaved stars have each emitted, and again
   * when one of them changes. The proposal itself is fixed here; `shown` calls this anew for a
   * changed one.
   */
  private detail(proposal: ProposalModel): Observable<ProposalView> {
    const { orgId, proposalId } = this.orgProposalId;
    const { name, topic = '', backgroundImage, description, customData, ownRating = 0 } = proposal;
    return combineLatest([this.viewers.viewer(orgId), this.profiles.orgProfileModel(proposal.author, true), this.choices.unsaved]).pipe(
      map(([viewer, author, unsaved]) => {
        const { organization, anon } = viewer;
        // No files are listed until the organization is there, since its custom fields tell which
        // files a proposal can have.
        const fields = organization?.customFields.filtered('proposalFile') ?? [];
        // The comparison with `false` matters: while it is still undefined whether the user is
        // anonymous, nobody can rate. Authors cannot rate their own proposal. Where rating is
        // allowed, an unsaved choice wins, even one of 0 stars, because `??` skips only null and
        // undefined. Otherwise the stored share is scaled up: 0.8 with 5 as `maxStars` gives 4.
        const canRate = anon === false && proposal.author.profileId !== this.ownProfileId;
        return {
          name,
          isUnpublished: !proposal.isPublished,
          topic: organization?.topicLabels.get(topic),
          picture: backgroundImage,
          description,
          files: fields.flatMap((field) => {
            // A field without an uploaded file adds nothing, as `flatMap` flattens the empty array
            // away.
            const filename = customData.forField(field)?.filename;
            return filename
              ? { id: OrgProposalFileId.make(orgId, proposalId, field.customId), name: plainFileName(filename), size: 0 }
              : [];
          }),
          author: author?.isNormal() ? makePersonItemView(author, viewer) : undefined,
          ownStars: canRate ? (unsaved.get(this.orgProposalId) ?? ownRating * maxStars) : undefined,
          hasRatings: !!organization?.iAmAdmin,
        };
      }),
    );
  }
}
