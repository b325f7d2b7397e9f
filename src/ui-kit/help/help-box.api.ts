/** The places of the organiser console that have a help box. */
export type OrgAdminHelpBox =
  | 'ACTIVE_USER_DASHBOARD'
  | 'AGENCY_EMAIL_TEMPLATE_GRID_EDITOR'
  | 'BADGE_EDITOR'
  | 'BRANDING_FEATURE'
  | 'COLOR_PALETTE_EDITOR'
  | 'COLOR_THEME_EDITOR'
  | 'FORM_PRODUCT_MARKS'
  | 'FORM_VENDOR_CRAFTS'
  | 'GENERAL_EVENT_ACCESS_CODE'
  | 'GENERAL_EVENT_DESCRIPTION'
  | 'GENERAL_EVENT_HIGHLIGHT_TALKS'
  | 'GENERAL_EVENT_LECTURE_HANDOUT_VISIBILITY'
  | 'GENERAL_EVENT_NETWORK_NAME'
  | 'GENERAL_EVENT_PERMISSIONS'
  | 'GENERAL_EVENT_TALK_LANGUAGES'
  | 'GENERAL_EVENT_TIME_AND_DATE'
  | 'LECTURE_FORMAT_EDITOR'
  | 'LECTURE_FORMAT_FORM_DEFAULTS'
  | 'LECTURE_FORM_ASSETS'
  | 'LECTURE_FORM_AUTH'
  | 'LECTURE_FORM_BASIC_INFO'
  | 'LECTURE_FORM_CLASSIFICATION'
  | 'LECTURE_FORM_CONTRIBUTORS'
  | 'LECTURE_FORM_CUSTOM_DATA'
  | 'LECTURE_FORM_INFORMATION'
  | 'LECTURE_FORM_INTERACTION'
  | 'LECTURE_FORM_PLUGIN'
  | 'LECTURE_FORM_VIDEO_CALL'
  | 'NON_REGISTERED_MIVORA_ACCESS'
  | 'ON_PREMISE_NETWORKING_TIMES'
  | 'ON_SITE_PARTNER_MEETINGS'
  | 'ORG_FORM_CLASSIFICATION'
  | 'ORG_FORM_EXTERNAL'
  | 'ORG_FORM_GALLERY'
  | 'ORG_FORM_INFORMATION'
  | 'ORG_FORM_INTERNAL'
  | 'ORG_FORM_LOCATION'
  | 'ORG_FORM_PERMISSIONS'
  | 'ORG_FORM_TIME'
  | 'ORG_ROOM_EDITOR'
  | 'ORG_STAFF_LABEL'
  | 'ORG_VENDOR_LABEL'
  | 'PAGE_MENU_EDITOR'
  | 'PERSON_FORM_BASIC_INFO'
  | 'PERSON_FORM_BIO'
  | 'PRODUCT_FORM_CLASSIFICATION'
  | 'QUICK_FILTER_BUTTONS_EDITOR_DIALOG'
  | 'QUICK_FILTER_BUTTONS_EDITOR_VIEW'
  | 'SESSION_CHAT_ENABLED_TOGGLE'
  | 'SESSION_FILES_ENABLED_TOGGLE'
  | 'SESSION_PARTS_ENABLED_TOGGLE'
  | 'SESSION_SURVEY_ENABLED_TOGGLE'
  | 'SUBJECT_EDITOR'
  | 'TAG_EDITOR'
  | 'TICKET_CATEGORY_EDITOR'
  | 'TICKET_EDITOR'
  | 'TOPIC_EDITOR'
  | 'VIDEO_CALL_NETWORKING_TIMES'
  | 'VIRTUAL_PARTNER_MEETINGS';

/** The content service's response to `/api/help-boxes`: normally exactly one entry. */
export interface HelpBoxReply {
  /**
   * The fields of an entry are wrapped in `attributes`. The type also permits no entry or several,
   * and the component's tests expect both to be shown as missing help.
   */
  readonly data: readonly { readonly attributes: HelpBoxEntry }[];
}

/**
 * A field can be absent or null, so a reader has to cope with an entry that has, for example, only
 * a title.
 */
export interface HelpBoxEntry {
  readonly title?: string | null;
  readonly text?: readonly TextBlock[] | null;
  readonly videoUrl?: string | null;
  readonly videoTitle?: string | null;
  /**
   * A list in spite of its singular name. `icon` is a plain string because it may name an icon
   * that the application does not know; such a button is then drawn without one.
   */
  readonly button?: readonly { readonly icon: string; readonly label: string; readonly url: string }[] | null;
}

/**
 * `type` tells the shapes apart. Paragraphs and quotes hold one row of nodes, while a list holds
 * one row for each item: `[[Save], [link]]` is two items. The tone of a quote is not a field here;
 * it is read from a marker in the quote's first text node.
 */
export type TextBlock =
  | { readonly type: 'paragraph' | 'quote'; readonly children: readonly InlineNode[] }
  | { readonly type: 'list'; readonly format: 'ordered' | 'unordered'; readonly items: readonly (readonly InlineNode[])[] };

/**
 * A link contains only text nodes, so links can't be nested and drawing them needs no recursion.
 * Its `url` may lack the scheme: `guide.mivora.test` becomes an https link.
 */
export type InlineNode = TextNode | { readonly type: 'link'; readonly url: string; readonly children: readonly TextNode[] };

/**
 * The styles are independent and can be combined, such as bold with code; an absent one counts as
 * off.
 */
export interface TextNode {
  readonly type: 'text';
  /**
   * Plain text: tags in it are shown as characters and not interpreted.
   */
  readonly text: string;
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  readonly strikethrough?: boolean;
  readonly code?: boolean;
}
