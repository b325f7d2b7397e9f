import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { VendorDisplayEvent, VendorDisplayView, VendorEditSection } from '../vendor-display-view';

const labels: Readonly<Record<VendorEditSection, string>> = {
  HEADER: $localize`:@@vendor_display_lib.edit.header:Edit name and pictures`,
  DESCRIPTION: $localize`:@@vendor_display_lib.edit.description:Edit description`,
  INFO: $localize`:@@vendor_display_lib.edit.info:Edit contact information`,
  MARKS: $localize`:@@vendor_display_lib.edit.marks:Edit tags`,
  STAFF: $localize`:@@vendor_display_lib.edit.staff:Edit staff`,
  ADMINS: $localize`:@@vendor_display_lib.edit.admins:Edit company admins`,
  QUESTIONS: $localize`:@@vendor_display_lib.edit.questions:Answer the organisers`,
};

/** Opens the form of one section of an exhibitor's page. Shows nothing to those who may not edit it. */
@Component({
  selector: 'mv-edit-section',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    @if (of().editable.includes(section())) {
      <button
        matIconButton
        type="button"
        [attr.aria-label]="labels[section()]"
        [title]="labels[section()]"
        (click)="action.emit({ type: 'EDIT_SECTION', section: section(), orgVendorId: of().orgVendorId })"
      >
        <mat-icon svgIcon="kiv-edit" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      margin: calc(-1 * var(--mv-2)); // as high as the line of text beside it, and the icon in line with the edge
      margin-inline-start: auto;
    }
  `,
})
export class EditSectionComponent {
  readonly section = input.required<VendorEditSection>();
  readonly of = input.required<Pick<VendorDisplayView, 'editable' | 'orgVendorId'>>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly labels = labels;
}
