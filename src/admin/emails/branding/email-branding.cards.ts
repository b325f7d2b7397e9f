/*
 * Defines two settings cards for the look of e-mails, one for the branding and one for the layout.
 * Each field apart from the preview pairs a read, which takes its value from the branding of the
 * event, with a send, which wraps the new value in a change to just that key. Both cards end with
 * the same preview field, which takes a place in the card without adding to what is saved.
 */
import { Validators } from '@angular/forms';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import type { HelpCard } from '@ui-kit/help/help-card-texts';
import { defaultColors } from '@ui-kit/theme/theme';
import { choice, colorField, numberField, ownField, settingsCard, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/**
 * The two values that the logo field can take. Whatever else is stored is read as MIVORA.
 */
export type EmailLogo = 'MIVORA' | 'ORGANIZATION';

/** Shows what the other fields make of an e-mail. There is nothing to enter. */
const preview = ownField<null>({
  heading: $localize`:@@email_configuration_lib.layout_settings.preview:Preview`,
  label: '',
  // Null stands for no value, and the empty change below keeps this field out of what is saved.
  read: () => null,
  send: () => ({}),
});

/** Without a choice, e-mails have Mivora's logo. */
export const emailLogoOf = ({ logo }: Pick<EventSource['branding'], 'logo'>): EmailLogo => (logo === 'ORGANIZATION' ? logo : 'MIVORA');

/**
 * The branding without its undefined, so that satisfies has an object type to check the changes
 * against.
 */
type Branding = NonNullable<OrganizationFields['branding']>;

/**
 * The three texts around an e-mail differ in their key and wording alone. They share the long
 * markdown input and the length limit.
 */
function textField(name: 'textLeft' | 'textRight' | 'textFooter', label: string, hint: string, help: HelpCard) {
  return translatedField({
    label,
    hint,
    help,
    isLong: true,
    isMarkdown: true,
    maxlength: 10_000,
    // The same name picks the key here and in send, so a text goes back to where it was read:
    // textLeft to textLeft.
    read: ({ branding }): TranslatedText => branding[name],
    send: (text): OrganizationFields => ({ branding: { [name]: text } satisfies Branding }),
  });
}

/**
 * The key preview must stay as it is in both cards, since EmailCardComponent addresses the field
 * by that name.
 */
export const emailBrandingCard = settingsCard({
  title: $localize`:@@org_admin.menu.email_branding:Email branding`,
  fields: {
    logo: choice<EmailLogo>({
      label: $localize`:@@org_admin.email_branding.logo:Logo`,
      choices: [
        { value: 'MIVORA', label: $localize`:@@org_admin.email_branding.logo.mivora:Mivora’s logo` },
        { value: 'ORGANIZATION', label: $localize`:@@org_admin.email_branding.logo.event:The event’s logo` },
      ],
      // The logo comes from the second argument, not from the choice, which is ignored. So the
      // hint shows as long as there is no logo, even with MIVORA chosen.
      hint: (_, { logo }) =>
        logo
          ? ''
          : $localize`:@@org_admin.email_branding.logo.hint:The event has no logo yet. You can upload one under “Branding” in the menu.`,
      // Goes through emailLogoOf, so that an event that has not chosen yet shows MIVORA as
      // selected rather than neither.
      read: ({ branding }) => emailLogoOf(branding),
      send: (logo) => ({ branding: { logo } }),
    }),
    primaryColor: colorField({
      label: $localize`:@@org_admin.email_branding.color:Primary colour`,
      // With || an empty string falls back to the default colour, too; ?? would let it through.
      read: ({ branding }) => branding.primaryColor || defaultColors.primary,
      send: (primaryColor) => ({ branding: { primaryColor } }),
    }),
    textLeft: textField(
      'textLeft',
      $localize`:@@org_admin.email_branding.left:Left text`,
      $localize`:@@org_admin.email_branding.left.hint:Below the text of each email, on the left`,
      'EMAIL_SIGNATURE_LEFT_TEXT',
    ),
    textRight: textField(
      'textRight',
      $localize`:@@org_admin.email_branding.right:Right text`,
      $localize`:@@org_admin.email_branding.right.hint:Below the text of each email, on the right`,
      'EMAIL_SIGNATURE_RIGHT_TEXT',
    ),
    textFooter: textField(
      'textFooter',
      $localize`:@@org_admin.email_branding.footer:Footer`,
      $localize`:@@org_admin.email_branding.footer.hint:In small letters at the end of each email`,
      'EMAIL_SIGNATURE_FOOTER',
    ),
    preview,
  },
});

export const emailLayoutCard = settingsCard({
  title: $localize`:@@email_configuration_lib.layout_settings.header:Layout settings`,
  fields: {
    headerVisible: toggle({
      label: $localize`:@@email_configuration_lib.layout_settings.header_visible:Header visible`,
      read: ({ branding }) => branding.headerVisible,
      send: (headerVisible) => ({ branding: { headerVisible } }),
    }),
    sectionBorderRadius: numberField<number | null>({
      label: $localize`:@@email_configuration_lib.layout_settings.border_radius:Border radius in pixels`,
      validators: [Validators.max(100)],
      // The validator above accepts 100 and refuses 101. It does not object to an empty input.
      read: ({ branding }) => branding.sectionBorderRadius,
      // A null is sent as 0, while a number stays as it is: null becomes 0, 12 remains 12.
      send: (radius) => ({ branding: { sectionBorderRadius: radius ?? 0 } }),
    }),
    sectionGap: numberField<number | null>({
      label: $localize`:@@email_configuration_lib.layout_settings.gap:Gap between sections in pixels`,
      validators: [Validators.max(100)],
      read: ({ branding }) => branding.sectionGap,
      // As with the radius, no number means 0 here, so null is not sent.
      send: (gap) => ({ branding: { sectionGap: gap ?? 0 } }),
    }),
    preview,
  },
});
