/*
 * Gives the template of a miniature the layout of a kind of section, and gives assistive
 * technology a name for it. Both are computed from the `kind` input, so they change together when
 * it does. The host has the role of an image, so the name is what a screen reader has to go by,
 * and it must describe the arrangement in words.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import { sectionLayouts } from './section-layouts';

/**
 * The Record type makes the compiler ask for a name as soon as the enum gets another kind.
 */
const names: Readonly<Record<EmailSectionTemplateKind, string>> = {
  [EmailSectionTemplateKind.DEFAULT]: $localize`:@@org_admin.email_editor_lib.layout.default:Picture above the title`,
  [EmailSectionTemplateKind.TITLE_IMAGE]: $localize`:@@org_admin.email_editor_lib.layout.title_image:Picture below the title`,
  [EmailSectionTemplateKind.TWO_COLUMN]: $localize`:@@org_admin.email_editor_lib.layout.two_column:Two columns below the title`,
  [EmailSectionTemplateKind.TWO_ASYMMETRIC]: $localize`:@@org_admin.email_editor_lib.layout.two_asymmetric:Picture above two columns`,
  [EmailSectionTemplateKind.LEFT_IMAGE_SINGLE]: $localize`:@@org_admin.email_editor_lib.layout.left_image_single:Picture on the left`,
  [EmailSectionTemplateKind.RIGHT_IMAGE_SINGLE]: $localize`:@@org_admin.email_editor_lib.layout.right_image_single:Picture on the right`,
  [EmailSectionTemplateKind.LEFT_IMAGE_TWO]: $localize`:@@org_admin.email_editor_lib.layout.left_image_two:Picture on the left, two buttons`,
  [EmailSectionTemplateKind.RIGHT_IMAGE_TWO]: $localize`:@@org_admin.email_editor_lib.layout.right_image_two:Picture on the right, two buttons`,
};

/** Shows how a kind of section is laid out. */
@Component({
  selector: 'mv-section-miniature',
  imports: [MatIcon, NgTemplateOutlet],
  templateUrl: './section-miniature.component.html',
  styleUrl: './section-miniature.component.scss',
  host: { role: 'img', '[attr.aria-label]': 'name()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SectionMiniatureComponent {
  readonly kind = input.required<EmailSectionTemplateKind>();

  protected readonly name = computed(() => names[this.kind()]);
  /**
   * The same table also drives the editor's fields and the MJML, so a change of a layout there
   * shows in the miniature too.
   */
  protected readonly layout = computed(() => sectionLayouts[this.kind()]);
}
