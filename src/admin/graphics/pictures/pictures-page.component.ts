import { ChangeDetectionStrategy, Component } from '@angular/core';
import { OrgAdminHelpAnchorComponent } from '@ui-kit/help/org-admin-help-anchor.component';
import { CardFrameComponent } from '../../card/card-frame.component';
import { adminOrgId } from '../../frame/admin-org-id';
import { EventPictureComponent } from './event-picture.component';
import { eventPictures } from './event-pictures';

/** The pictures of the event. */
@Component({
  selector: 'kiv-org-admin-branding-lib-branding-view',
  imports: [CardFrameComponent, EventPictureComponent, OrgAdminHelpAnchorComponent],
  template: `
    @for (picture of pictures; track picture.field) {
      <mv-admin-card [title]="picture.title">
        <kiv-help-lib-org-admin-help-anchor [orgId]="orgId" [target]="picture.target" />
        <div class="picture">
          <mv-event-picture [picture]="picture" />
          <div>
            <p>{{ picture.text }}</p>
            <p class="size">{{ picture.size }}</p>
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
}
