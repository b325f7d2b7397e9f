/*
 * Draws an exhibitor's page out of cards, with all its data coming in through the `view` input and
 * requests going out through the `action` output. The class loads nothing itself and keeps no
 * state of its own. `request` stands between the two: it looks at the audience in the current
 * view, and then either passes an event on to the parent or answers it with a toast. Whoever uses
 * the component therefore has to carry out the events that come out.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MeetingRequestComponent } from '@features/booth-meetings/shared/request/meeting-request.component';
import { previewNote } from '@features/booth-meetings/shared/request/meeting-request-view';
import { PartnerMeetingsCardComponent } from '@features/booth-meetings/shared/partner-meetings/partner-meetings-card.component';
import { SessionsOfComponent } from '@features/programme/shared/sessions-of/sessions-of.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { OverlayHeaderComponent } from '@ui-kit/layout/overlay-header.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { StickyColumnComponent } from '@ui-kit/layout/sticky-column.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { AdminsCardComponent } from '../shared/profile/cards/admins-card.component';
import { AvailableNowCardComponent } from '../shared/profile/cards/available-now-card.component';
import { ContactInfoCardComponent } from '../shared/profile/cards/contact-info-card.component';
import { DescriptionCardComponent } from '../shared/profile/cards/description-card.component';
import { EditSectionComponent } from '../shared/profile/cards/edit-section.component';
import { FeaturedVideoCardComponent } from '../shared/profile/cards/featured-video-card.component';
import { GalleryCardComponent } from '../shared/profile/cards/gallery-card.component';
import { LinkedVendorsCardComponent } from '../shared/profile/cards/linked-vendors-card.component';
import { LocationCardComponent } from '../shared/profile/cards/location-card.component';
import { PortfolioCardComponent } from '../shared/profile/cards/portfolio-card.component';
import { ProductsCardComponent } from '../shared/profile/cards/products-card.component';
import { ProfileVisitorStatsComponent } from '../shared/profile/cards/profile-visitor-stats.component';
import { QuestionsCardComponent } from '../shared/profile/cards/questions-card.component';
import { StaffCardComponent } from '../shared/profile/cards/staff-card.component';
import { VendorActionsComponent } from '../shared/profile/vendor-actions.component';
import type { VendorDisplayEvent, VendorDisplayView } from '../shared/profile/vendor-display-view';
import { VendorHeaderComponent } from '../shared/profile/vendor-header.component';
import { VendorLogoComponent } from '../shared/profile/vendor-logo.component';
import { CurrentVisitorsCardComponent } from '../visitors/current-visitors-card.component';

/** An exhibitor: its header and its sections, on a desktop in two columns. A button given as content closes the page from the compact header. */
@Component({
  selector: 'kiv-vendor-display-lib-vendor-display',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AdminsCardComponent,
    AvailableNowCardComponent,
    ContactInfoCardComponent,
    CurrentVisitorsCardComponent,
    DescriptionCardComponent,
    EditSectionComponent,
    FavoriteButtonComponent,
    FeaturedVideoCardComponent,
    GalleryCardComponent,
    LinkedVendorsCardComponent,
    LocationCardComponent,
    MeetingRequestComponent,
    NgTemplateOutlet,
    OverlayHeaderComponent,
    PartnerMeetingsCardComponent,
    PortfolioCardComponent,
    ProductsCardComponent,
    ProfileVisitorStatsComponent,
    QuestionsCardComponent,
    ScrollContainerComponent,
    SessionsOfComponent,
    StaffCardComponent,
    StickyColumnComponent,
    TagComponent,
    VendorActionsComponent,
    VendorHeaderComponent,
    VendorLogoComponent,
  ],
  templateUrl: './vendor-display.component.html',
  styleUrl: './vendor-display.component.scss',
})
export class VendorDisplayComponent {
  /**
   * Required, so Angular throws if it is read before the parent has bound it. Read it in the
   * template, in a computed or in a method such as `request`, but not in a field initialiser or
   * the constructor.
   */
  readonly view = input.required<VendorDisplayView>();
  /**
   * Has no transform, unlike `isForm`, so it has to be bound to a real boolean. For `isForm` the
   * bare attribute is enough: it arrives as an empty string, which `booleanAttribute` turns into
   * true.
   */
  readonly isPhone = input(false);
  /** Shown where the exhibitor is edited: without what else the event knows of it, such as its sessions and meetings. */
  readonly isForm = input(false, { transform: booleanAttribute });
  /**
   * Emits the event object just as `request` received it. An event that was answered with a toast
   * does not come out here, so a parent cannot tell from this output that somebody tried.
   */
  readonly action = output<VendorDisplayEvent>();

  /**
   * Needed only for the preview. For other audiences `request` shows nothing and leaves the
   * response to the parent.
   */
  private readonly toasts = inject(ToastService);

  /** What participants do with an exhibitor. An admin who only sees how that looks can do no more than mark it as a favourite, and look at people. */
  protected request(event: VendorDisplayEvent): void {
    // STAFF covers several actions on people, so its type alone does not decide. With
    // `action.type` 'OPEN' the event counts as harmless, with another action it does not. The type
    // has to be compared first, because only then does TypeScript know that the event has an
    // `action`. A new kind of event is held back in the preview until it is named here.
    const isHarmless = event.type === 'FAVORITE' || (event.type === 'STAFF' && event.action.type === 'OPEN');
    // Both conditions must hold to stop an event. In the preview a 'FAVORITE' is still emitted,
    // while a STAFF event other than 'OPEN' ends in the toast. For another audience even that one
    // is emitted. The view is read at the time of the call, so a change of audience counts from
    // the next event on.
    if (this.view().audience === 'SIMULATE_PARTICIPANT' && !isHarmless) void this.toasts.simple(previewNote);
    else this.action.emit(event);
  }
}
