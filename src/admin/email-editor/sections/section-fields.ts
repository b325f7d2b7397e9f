/*
 * Turns the layout of a section's template into the input fields of its editor. sectionFields
 * walks the rows and columns that sectionLayouts has for the kind, and works out for a column
 * whether it is the left, the right or the whole of its row. fieldsOf then turns one slot into no,
 * one or two fields, which are flattened into the column. Title and button fields are shared
 * constants, while text and picture fields are built per call because their labels depend on the
 * side.
 */
import type { EmailSectionTemplate } from '@repositories/email-template/email-section';
import { type SectionSlot, sectionLayouts } from './section-layouts';

/** What the user fills in. `name` and `textName` are names of the section's fields. */
export type SectionField = { readonly label: string } & (
  | { readonly type: 'LINE'; readonly name: 'title' }
  | { readonly type: 'MARKDOWN'; readonly name: 'body' | 'secondaryBody' }
  | { readonly type: 'PICTURE'; readonly name: 'imageVar' | 'secondaryImageVar' }
  | {
      readonly type: 'BUTTON';
      /**
       * A button takes two inputs: `name` is the field with the variable for its link, `textName`
       * the one with its words.
       */
      readonly name: 'buttonVar' | 'secondaryButtonVar';
      readonly textName: 'button' | 'secondaryButton';
      readonly textLabel: string;
    }
);

const title: SectionField = { type: 'LINE', name: 'title', label: $localize`:@@org_admin.email_editor_lib.editor.title:Title` };

const button: SectionField = {
  type: 'BUTTON',
  name: 'buttonVar',
  label: $localize`:@@org_admin.email_editor_lib.editor.button_action:Button action`,
  textName: 'button',
  textLabel: $localize`:@@org_admin.email_editor_lib.editor.button_name:Button name`,
};

const secondaryButton: SectionField = {
  type: 'BUTTON',
  name: 'secondaryButtonVar',
  label: $localize`:@@org_admin.email_editor_lib.editor.secondary_button_action:Secondary button action`,
  textName: 'secondaryButton',
  textLabel: $localize`:@@org_admin.email_editor_lib.editor.secondary_button_name:Secondary button name`,
};

const pictureLabels = {
  whole: $localize`:@@org_admin.email_editor_lib.editor.header_image:Header image`,
  left: $localize`:@@org_admin.email_editor_lib.editor.picture_left:Picture left`,
  right: $localize`:@@org_admin.email_editor_lib.editor.picture_right:Picture right`,
};

const textLabels = {
  whole: $localize`:@@org_admin.email_editor_lib.editor.text:Text`,
  left: $localize`:@@org_admin.email_editor_lib.editor.body_left:Text left`,
  right: $localize`:@@org_admin.email_editor_lib.editor.body_right:Text right`,
};

/** The fields of a section, arranged in rows and columns as in the e-mail. */
export function sectionFields(template: EmailSectionTemplate): readonly (readonly (readonly SectionField[])[])[] {
  return sectionLayouts[template.kind].map((columns) =>
    columns.map((slots, i) => {
      // In TWO_COLUMN, the rows of the title and the button have one column and count as whole;
      // the row between them gives left and right.
      const side = columns.length === 1 ? 'whole' : i === 0 ? 'left' : 'right';
      return slots.flatMap((slot) => fieldsOf(slot, side, template));
    }),
  );
}

function fieldsOf(slot: SectionSlot, side: keyof typeof textLabels, template: EmailSectionTemplate): SectionField[] {
  switch (slot) {
    case 'title':
      return [title];
    case 'body':
      // Without a second text there is nothing to tell apart, so the label is plain "Text" even if
      // the body stands beside a picture.
      return [{ type: 'MARKDOWN', name: slot, label: textLabels[template.hasSecondaryBody ? side : 'whole'] }];
    case 'secondaryBody':
      // The empty list removes the field but not its column: in TWO_ASYMMETRIC the second row
      // still has two columns, the right one empty.
      return template.hasSecondaryBody ? [{ type: 'MARKDOWN', name: slot, label: textLabels[side] }] : [];
    case 'imageVar':
    case 'secondaryImageVar':
      return [{ type: 'PICTURE', name: slot, label: pictureLabels[side] }];
    case 'button':
      return [button];
    case 'buttonPair':
      return template.hasSecondaryButton ? [button, secondaryButton] : [button];
  }
}
