/*
 * Lays out a card for each entry of eventPictures, with its help link, the upload control and the
 * advice on its size. Above them comes a card about colours, but only while the event shows in
 * those of the surrounding edition. That card follows the event signal, so it goes away once the
 * event has a colour or a theme of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { LoginService } from '@core/session/login.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { OrgAdminHelpAnchorComponent } from '@ui-kit/help/org-admin-help-anchor.component';
import { CardFrameComponent } from '../../card/card-frame.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { PageLinkDirective } from '../../frame/page-link.directive';
import { EventPictureComponent } from './event-picture.component';
import { eventPictures } from './event-pictures';

/** The pictures of the event, and whose colours it has while there is no page for its own. */
@Component({
  selector: 'kiv-org-admin-branding-lib-branding-view',
  imports: [CardFrameComponent, EventPictureComponent, OrgAdminHelpAnchorComponent, PageLinkDirective],
  template: `
    @if (lender(); as name) {
      <mv-admin-card title="Colours" i18n-title="@@org_admin.menu.color_scheme">
        <p class="colors">
          <ng-container i18n="@@org_admin.graphics.lent_colors"
            >This event has no colours of its own. You see those of {{ name }}. People who did not log in through {{ name }} see Mivora’s
            colours.</ng-container
          >
          &ngsp;
          @if (mayEnable) {
            <a mvPageLink="OPTIONS" i18n="@@enable_the_color_scheme_feature">Enable the colour scheme feature</a>
          } @else {
            <ng-container i18n="@@org_admin.graphics.own_colors"
              >Our support team can switch on colours for this event: {{ supportEmail }}</ng-container
            >
          }
        </p>
      </mv-admin-card>
    }
    @for (picture of pictures; track picture.field) {
      <mv-admin-card [title]="picture.title">
        <kiv-help-lib-org-admin-help-anchor [orgId]="orgId" [target]="picture.target" />
        <div class="picture">
          <mv-event-picture [picture]="picture" />
          <div>
            <p>{{ picture.text }}</p>
            <p class="size"><ng-container i18n="@@org_admin.graphics.recommended">Recommended:</ng-container> {{ picture.size }}</p>
          </div>
        </div>
      </mv-admin-card>
    }
  `,
  styleUrls: ['../../general/cards-page.scss', './pictures-page.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PicturesPageComponent {
  protected readonly orgId = adminOrgId();
  protected readonly pictures = eventPictures;
  protected readonly supportEmail = inject(ConfigService).supportEmail;
  /**
   * Asked once, when the page is created. It decides whether the card links to the options or
   * names the support address.
   */
  protected readonly mayEnable = inject(LoginService).isAdmin();
  private readonly event = adminEvent();
  /**
   * A plain value read at creation, not a signal: lender is computed anew when the event changes,
   * not when this does.
   */
  private readonly edition = inject(WhitelabelConfigService).whitelabel;

  /** The edition in which the organiser is, if the event shows in its colour. */
  protected readonly lender = computed(() => {
    const event = this.event();
    // Four things must hold: the event is loaded, its theme is off, it has no primary colour, and
    // the edition has one. An event without a colour in an edition named 'North' gives 'North';
    // once the event gets a primary colour, the result is undefined and the card is left out.
    return event && !event.colorTheme.isEnabled && !event.primaryColor && this.edition?.primaryColor ? this.edition.name : undefined;
  });
}
