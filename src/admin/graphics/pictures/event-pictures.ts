/*
 * Describes as plain data which pictures an event can have, so that a page can build its cards in
 * a loop. Each entry ties a field of the event to the texts, the frame and the help target of its
 * card. The field name does double duty: the picture component reads the current address from it
 * and writes the new file to it.
 */
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { TempFileType } from '@repositories/file/temp-file.api';
import { OrgAdminActionTarget } from '@ui-kit/help/org-admin-action-target.api';

/** One of the pictures that an event shows of itself. */
export interface EventPicture {
  /** Its field of the event. */
  readonly field: keyof OrganizationFields & ('photo' | 'teaser' | 'background' | 'logo' | 'splashscreen' | 'banner');
  /**
   * Heads the card and also labels the upload control.
   */
  readonly title: string;
  readonly text: string;
  /** Which size it should have, though others are taken as well. */
  readonly size: string;
  /**
   * In lower case it becomes a CSS class of the upload control, 'ROUND' giving round, so a new
   * shape needs a style of that name.
   */
  readonly shape: 'ROUND' | 'SQUARE' | 'WIDE' | 'TALL';
  /** Cut to fill its frame; the others are shown whole. */
  readonly isCut?: boolean;
  /**
   * Handed on when the upload starts. Entries that leave it out pass undefined.
   */
  readonly tempFileType?: TempFileType;
  /** For links that lead to it. */
  readonly target: OrgAdminActionTarget;
}

/**
 * The cards appear in this order. The page tracks them by field, so no field may occur twice. The
 * texts are translated once, when the module is loaded, so translations have to be in place before
 * that. A new entry also needs its field in the union of EventPicture.
 */
export const eventPictures: readonly EventPicture[] = [
  {
    field: 'photo',
    title: $localize`:@@org_admin.graphics.photo:Event picture`,
    text: $localize`:@@org_admin.graphics.photo.text:Represents the event on tickets and in the calendars of participants.`,
    size: $localize`:@@org_admin.graphics.photo.size:square, at least 400 × 400 pixels`,
    shape: 'ROUND',
    isCut: true,
    tempFileType: TempFileType.ORG_PHOTO,
    target: OrgAdminActionTarget.NETWORK_PHOTO,
  },
  {
    field: 'teaser',
    title: $localize`:@@org_admin.graphics.teaser:Teaser`,
    text: $localize`:@@org_admin.graphics.teaser.text:Announces the event outside the app, for example on a website. The app itself does not show it.`,
    size: $localize`:@@org_admin.graphics.teaser.size:wide (16:9), at least 1280 × 720 pixels`,
    shape: 'WIDE',
    target: OrgAdminActionTarget.NETWORK_TEASER_IMAGE,
  },
  {
    field: 'background',
    title: $localize`:@@org_admin.graphics.background:Background`,
    text: $localize`:@@org_admin.graphics.background.where:Appears behind the home page and the programme, except on phones, and behind the questions for people who join the event.`,
    size: $localize`:@@org_admin.graphics.background.size:wide (16:9), at least 1920 × 1080 pixels`,
    shape: 'WIDE',
    isCut: true,
    target: OrgAdminActionTarget.NETWORK_BACKGROUND_IMAGE,
  },
  {
    field: 'logo',
    title: $localize`:@@org_admin.graphics.logo:Logo`,
    text: $localize`:@@org_admin.graphics.logo.text:Appears at the top of the app, in the event switcher and in chats. It is small there: choose a version that can be read in a square, on light and dark backgrounds.`,
    size: $localize`:@@org_admin.graphics.logo.size:at least 200 pixels high, with a transparent background`,
    shape: 'SQUARE',
    target: OrgAdminActionTarget.NETWORK_LOGO,
  },
  {
    field: 'splashscreen',
    title: $localize`:@@org_admin.graphics.splashscreen:Start picture`,
    text: $localize`:@@org_admin.graphics.splashscreen.text:Fills the screen of a phone while the event opens.`,
    size: $localize`:@@org_admin.graphics.splashscreen.size:upright (6:13), at least 1080 × 2340 pixels`,
    shape: 'TALL',
    isCut: true,
    target: OrgAdminActionTarget.NETWORK_SPLASHSCREEN,
  },
  {
    field: 'banner',
    title: $localize`:@@org_admin.graphics.banner:Banner`,
    text: $localize`:@@org_admin.graphics.banner.text:Appears at the top of the ticket shop, and of the pages on which people join the event or wait until it opens.`,
    size: $localize`:@@org_admin.graphics.banner.size:wide (16:9), 2560 × 1440 pixels`,
    shape: 'WIDE',
    target: OrgAdminActionTarget.NETWORK_EMAIL_BANNER,
  },
];
