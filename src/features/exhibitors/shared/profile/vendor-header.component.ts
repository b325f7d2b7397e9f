import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MarkTagsComponent } from '@features/products/shared/marks/mark-tags.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { FavoriteNotesComponent } from '@ui-kit/favorites/favorite-notes.component';
import { ArcadeComponent } from '@ui-kit/images/arcade.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { EditSectionComponent } from './cards/edit-section.component';
import { VendorActionsComponent } from './vendor-actions.component';
import type { VendorDisplayAudience, VendorDisplayEvent, VendorEditSection, VendorHeaderView } from './vendor-display-view';
import { VendorLogoComponent } from './vendor-logo.component';

/** The head of an exhibitor's page: its cover, its logo, who it is, and what the user can do with it. */
@Component({
  selector: 'kiv-vendor-display-lib-header-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ArcadeComponent,
    EditSectionComponent,
    FavoriteButtonComponent,
    FavoriteNotesComponent,
    MarkTagsComponent,
    NgTemplateOutlet,
    ScrollContainerComponent,
    TagComponent,
    VendorActionsComponent,
    VendorLogoComponent,
  ],
  templateUrl: './vendor-header.component.html',
  styleUrl: './vendor-header.component.scss',
  host: { '[class.phone]': 'isMobile()' },
})
export class VendorHeaderComponent {
  readonly view = input.required<VendorHeaderView>();
  readonly audience = input.required<VendorDisplayAudience>();
  readonly editable = input.required<readonly VendorEditSection[]>();
  /** On phones the star is in the header of the screen. */
  readonly isMobile = input(false);
  /** The name stands above it already. */
  readonly isUntitled = input(false, { transform: booleanAttribute });
  readonly action = output<VendorDisplayEvent>();
}
