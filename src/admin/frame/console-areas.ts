/*
 * Describes the whole console as plain data: areas, their pages, and for each page a label, a
 * router state, a url and a function that loads its component. Conditions are pure functions of
 * `ConsoleRights`, so the same rights give the same menu; those used more than once are named up
 * front. Each `load` wraps a dynamic import, which fetches a page's code only when called. Some
 * components serve two areas, under different states and urls. Item names, state prefixes and
 * folders do not always match the area, so none of them can be derived from another.
 */
import type { ConsoleArea, ConsolePage, ConsoleRights } from './console-page';

const hasEvent = ({ event }: ConsoleRights) => !!event;
/**
 * The check for the event is not redundant: negating `event?.isTeam` alone would be true when
 * there is no event.
 */
const isNoTeam = ({ event }: ConsoleRights) => !!event && !event.isTeam;
/**
 * Also used negated, to hide the older pages for ticket tags. The negation is true without an
 * event, so an area that needs one has to ask `hasEvent` as well.
 */
const hasTicketing = ({ event }: ConsoleRights) => !!event?.ticketingConfig.isEnabled;
const hasBookings = ({ event }: ConsoleRights) => !!event?.isBookingEnabled;
/**
 * The setting behind session bookings goes by another name in the event, as does the one behind
 * partner bookings below.
 */
const hasSessionBookings = ({ event }: ConsoleRights) => !!event?.isVendorSpeakerEnabled;
const hasPartnerBookings = ({ event }: ConsoleRights) => !!event?.isCreateVendorFormEnabled;
/**
 * Takes both the feature switch and the event's own setting. The two areas for emails hinge on
 * this condition.
 */
const hasCampaigns = ({ event, features }: ConsoleRights) => features.emailCampaigns.isEnabled && !!event?.isEmailCampaignEnabled;

/** In the area of campaigns, and in that of templates. */
const emailLayout: ConsolePage = {
  item: 'EMAIL_CAMPAIGNS_LAYOUT_SETTINGS',
  label: $localize`:@@org_admin.menu.email_layout:Layout`,
  state: 'org-admin-email-campaign-lib.layout',
  url: '/email-campaigns/layout',
  // In the area of campaigns the first half already holds, so the page appears there without the
  // feature. In the area of templates the first half is false, and the feature alone decides.
  isShown: (rights) => hasCampaigns(rights) || rights.features.emailTemplateView.isEnabled,
  load: () => import('../emails/layout/email-layout-page.component').then((m) => m.EmailLayoutPageComponent),
};

/**
 * The areas of the console, in the order of the sidebar. To add a page, give it a component. Pages get the event from `adminOrgId()` and
 * `adminEvent()`. What agencies use as well asks `adminOwner()` for the languages and the time zone.
 */
export const consoleAreas: readonly ConsoleArea[] = [
  {
    item: 'OPTIONS',
    label: $localize`:@@sidebar_menu.event_configuration:Event configuration`,
    icon: 'kiv-org-admin-options',
    // Depends on the user alone; the event is not looked at.
    isShown: ({ isPlatformAdmin }) => isPlatformAdmin,
    pages: [
      {
        item: 'OPTIONS',
        label: $localize`:@@sidebar_menu.event_configuration:Event configuration`,
        state: 'org-admin-config-lib.options',
        url: '/options',
        // The page has the same `item` as its area, as in several areas with a single entry. An
        // `item` therefore identifies something only together with its level.
        load: () => import('../options/options-page.component').then((m) => m.OptionsPageComponent),
      },
    ],
  },
  {
    item: 'GENERAL',
    label: $localize`:@@sidebar_menu.general:General`,
    icon: 'kiv-org-admin-general',
    pages: [
      {
        item: 'ORG_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-config-lib.settings',
        url: '/general/settings',
        // Neither this area nor its pages set a condition of their own.
        load: () => import('../general/settings-editor.component').then((m) => m.SettingsEditorComponent),
      },
      {
        item: 'ORG_ACCESS',
        label: $localize`:@@org_admin.menu.access:Access`,
        state: 'org-admin-config-lib.access',
        url: '/general/access',
        // The url lies below `/general`, but the component has a folder of its own. Moving either
        // does not require moving the other.
        load: () => import('../access/access-editor.component').then((m) => m.AccessEditorComponent),
      },
      {
        item: 'ORG_LANGUAGE',
        label: $localize`:@@org_admin.menu.language:Languages`,
        state: 'org-admin-config-lib.language',
        url: '/general/language',
        load: () => import('../general/language-editor.component').then((m) => m.LanguageEditorComponent),
      },
      {
        item: 'ORG_CONNECTIONS',
        label: $localize`:@@org_admin.menu.connections:Connections`,
        state: 'org-admin-config-lib.connections',
        url: '/general/connections',
        load: () => import('../connections/connections-editor.component').then((m) => m.ConnectionsEditorComponent),
      },
      {
        item: 'ORG_MENU',
        label: $localize`:@@org_admin.menu.menu:Menu`,
        state: 'org-admin-config-lib.menu',
        url: '/general/menu',
        // Not to be confused with the page of the area `MENU_CONFIGURATION`, which loads another
        // component and depends on a feature.
        load: () => import('../options/menu-editor.component').then((m) => m.MenuEditorComponent),
      },
    ],
  },
  {
    item: 'GRAPHICS',
    label: $localize`:@@sidebar_menu.branding:Branding`,
    icon: 'kiv-org-admin-graphics',
    pages: [
      {
        item: 'ASSETS',
        label: $localize`:@@org_admin.menu.assets:Pictures`,
        state: 'org-admin-graphics-lib.assets',
        url: '/graphics/assets',
        // Has no condition, so this area keeps an entry even when the event's colour theme is off.
        load: () => import('../graphics/pictures/pictures-page.component').then((m) => m.PicturesPageComponent),
      },
      {
        item: 'COLOR_SCHEME',
        label: $localize`:@@org_admin.menu.color_scheme:Colours`,
        state: 'org-admin-graphics-lib.color-scheme',
        url: '/graphics/colors',
        // Follows the colour theme's own switch, and is false without an event.
        isShown: ({ event }) => !!event?.colorTheme.isEnabled,
        load: () => import('../graphics/colors/colors-page.component').then((m) => m.ColorsPageComponent),
      },
    ],
  },
  {
    item: 'EMAIL_CAMPAIGNS',
    label: $localize`:@@sidebar_menu.email_campaigns:Email campaigns`,
    icon: 'kiv-org-admin-email-configurations',
    isShown: hasCampaigns,
    pages: [
      {
        item: 'EMAIL_CAMPAIGNS_LIST',
        label: $localize`:@@org_admin.menu.email_campaigns_list:Campaigns`,
        state: 'org-admin-email-campaign-lib.list',
        url: '/email-campaigns/list',
        // Despite its name, the component for templates belongs to the list of campaigns. The area
        // called "Email templates" loads the built-in emails instead.
        load: () => import('../email-templates/email-templates.component').then((m) => m.EmailTemplatesComponent),
      },
      {
        item: 'EMAIL_CAMPAIGNS_BRANDING_SETTINGS',
        label: $localize`:@@branding:Branding`,
        state: 'org-admin-email-campaign-lib.branding',
        url: '/email-campaigns/branding',
        // The area of templates loads this component too. The separate state and url keep the two
        // entries apart, so a link has to pick the one whose area is shown.
        load: () => import('../emails/branding/email-branding-page.component').then((m) => m.EmailBrandingPageComponent),
      },
      emailLayout,
      {
        item: 'EMAIL_CAMPAIGNS_LEGACY',
        label: $localize`:@@org_admin.menu.system_templates:System templates`,
        state: 'org-admin-email-campaign-lib.emails',
        url: '/email-campaigns/emails',
        // Shares component and label with the first page of the area of templates, so a change to
        // that component shows in both places.
        load: () => import('../emails/built-in/built-in-emails-page.component').then((m) => m.BuiltInEmailsPageComponent),
      },
    ],
  },
  {
    item: 'EMAIL_CONFIGURATIONS',
    label: $localize`:@@sidebar_menu.email_templates:Email templates`,
    icon: 'kiv-org-admin-email-configurations',
    // Makes the two areas for emails exclude each other. With campaigns only the one above
    // appears, without them only this one. Without an event neither does, which is why `hasEvent`
    // is needed beside the negation.
    isShown: (rights) => hasEvent(rights) && !hasCampaigns(rights),
    pages: [
      {
        item: 'EMAIL_CONFIGURATIONS_EMAILS',
        label: $localize`:@@org_admin.menu.system_templates:System templates`,
        state: 'org-admin-email-configuration-lib.emails',
        url: '/email-configurations/emails',
        // This url differs from its twin below `/email-campaigns`, although the component is the
        // same.
        load: () => import('../emails/built-in/built-in-emails-page.component').then((m) => m.BuiltInEmailsPageComponent),
      },
      {
        item: 'EMAIL_CONFIGURATIONS_BRANDING_SETTINGS',
        label: $localize`:@@branding:Branding`,
        state: 'org-admin-email-configuration-lib.branding',
        url: '/email-configurations/branding',
        load: () => import('../emails/branding/email-branding-page.component').then((m) => m.EmailBrandingPageComponent),
      },
      emailLayout,
    ],
  },
  {
    item: 'MENU_CONFIGURATION',
    label: $localize`:@@org-admin-submenu.title.menu_configuration:Menu configuration`,
    icon: 'kiv-org-admin-table',
    // Needs an event even when the feature is on for the user.
    isShown: ({ event, features }) => !!event && features.newOrgMenuPage.isEnabled,
    pages: [
      {
        item: 'MENU_CONFIGURATION',
        label: $localize`:@@org-admin-submenu.title.menu_configuration:Menu configuration`,
        state: 'org-admin-org-menu-lib.menu',
        url: '/menu-configuration',
        load: () => import('../menu/menu-configuration-page.component').then((m) => m.MenuConfigurationPageComponent),
      },
    ],
  },
  {
    item: 'TAXONOMY_SPEAKERS',
    label: $localize`:@@sidebar_menu.classification_tags:Classification tags`,
    icon: 'kiv-org-admin-onboard',
    pages: [
      {
        item: 'TAXONOMY_SPEAKERS',
        label: $localize`:@@org_admin.menu.tags_of_people:People`,
        state: 'org-admin-taxonomy-lib.speakers',
        url: '/taxonomy/speakers',
        // The item, state and url say speakers, while the label and the component speak of people
        // in general. Look for the page by its state, not by its label.
        load: () => import('../tags/people-tags-page.component').then((m) => m.PeopleTagsPageComponent),
      },
      {
        item: 'TAXONOMY_VENDORS',
        label: $localize`:@@org_admin.menu.tags_of_exhibitors:Exhibitors`,
        state: 'org-admin-taxonomy-lib.vendors',
        url: '/taxonomy/vendors',
        load: () => import('../tags/exhibitor-tags-page.component').then((m) => m.ExhibitorTagsPageComponent),
      },
      {
        item: 'OLD_PARTICIPANTS_CLASSIFICATION',
        label: $localize`:@@org_admin.menu.tickets:Tickets`,
        state: 'org-admin-taxonomy-lib.tickets',
        url: '/taxonomy/tickets',
        // With ticketing on, the event has an area of its own for tickets, and this page gives
        // way.
        isShown: (rights) => !hasTicketing(rights),
        // The area `PARTICIPANTS_CLASSIFICATION` loads the same component under another state.
        load: () => import('../tags/ticket-tags-page.component').then((m) => m.TicketTagsPageComponent),
      },
    ],
  },
  {
    item: 'PEOPLE_LIST',
    label: $localize`:@@org-admin-submenu.title.people:People`,
    icon: 'kiv-org-admin-groups',
    // The feature governs this area alone; the speakers further down, though loaded from the same
    // folder, do not ask for it.
    isShown: ({ event, features }) => !!event && features.people.isEnabled,
    pages: [
      {
        item: 'PEOPLE_LIST',
        label: $localize`:@@org-admin-submenu.title.people:People`,
        state: 'org-admin-people-lib.people',
        url: '/people/list',
        // The state prefix is shared with the page of speakers, which sits in another area. A
        // prefix is thus no sign of the area.
        load: () => import('../people/table/people-page.component').then((m) => m.PeoplePageComponent),
      },
    ],
  },
  {
    item: 'LECTURES_LIST',
    label: $localize`:@@org-admin-submenu.title.lectures:Schedule`,
    icon: 'kiv-org-admin-lectures',
    isShown: isNoTeam,
    pages: [
      {
        item: 'LECTURES_LIST',
        label: $localize`:@@org_admin.menu.lectures:Sessions`,
        state: 'org-admin-lecture-lib.list',
        url: '/lecture/list',
        load: () => import('../lectures/table/sessions-page.component').then((m) => m.SessionsPageComponent),
      },
      {
        item: 'LECTURES_TABLE',
        label: $localize`:@@org_admin.menu.lectures_table:Table`,
        state: 'org-admin-lecture-lib.table',
        url: '/lecture/table',
        // A second view beside the list of sessions, with its own component in the folder for
        // planning.
        load: () => import('../lectures/planning/planning-page.component').then((m) => m.PlanningPageComponent),
      },
      {
        item: 'LECTURES_CLASSIFICATION',
        label: $localize`:@@org-admin-submenu.title.classification_tags:Classification tags`,
        state: 'org-admin-taxonomy-lib.lectures',
        url: '/lecture/classification',
        // The url belongs to the schedule, but the state carries the prefix of the taxonomy pages.
        // Renaming by prefix would catch this page as well.
        load: () => import('../tags/session-tags-page.component').then((m) => m.SessionTagsPageComponent),
      },
      {
        item: 'LECTURES_PROPOSALS',
        label: $localize`:@@screens.proposals:Proposals`,
        state: 'org-admin-lecture-lib.proposals',
        url: '/lecture/proposals',
        // Only this page of the area has a condition beyond the area's own.
        isShown: ({ event }) => !!event?.isProposalEnabled,
        load: () => import('../proposals/proposals-page.component').then((m) => m.ProposalsPageComponent),
      },
      {
        item: 'LECTURES_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-lecture-lib.settings',
        url: '/lecture/settings',
        load: () => import('../lectures/lectures-settings.component').then((m) => m.LecturesSettingsComponent),
      },
    ],
  },
  {
    item: 'ROOMS',
    label: $localize`:@@org-admin-submenu.title.rooms:Rooms & Formats`,
    icon: 'kiv-org-admin-rooms',
    isShown: isNoTeam,
    pages: [
      {
        item: 'EVENT_ROOMS',
        label: $localize`:@@org_admin.menu.rooms:Rooms`,
        state: 'org-admin-room-lib.rooms',
        url: '/room/rooms',
        // The urls here use the singular `/room`, unlike the area's item and the state's last
        // part.
        load: () => import('../rooms/room-page.component').then((m) => m.RoomPageComponent),
      },
      {
        item: 'EVENT_FORMATS',
        label: $localize`:@@org_admin.menu.formats:Formats`,
        state: 'org-admin-room-lib.formats',
        url: '/room/formats',
        load: () => import('../rooms/formats/formats-page.component').then((m) => m.FormatsPageComponent),
      },
    ],
  },
  {
    item: 'SPEAKERS',
    label: $localize`:@@org_admin.menu.speakers:Speakers`,
    icon: 'kiv-org-admin-speakers',
    isShown: isNoTeam,
    pages: [
      {
        item: 'PEOPLE_SPEAKERS',
        label: $localize`:@@org_admin.menu.speakers:Speakers`,
        state: 'org-admin-people-lib.speakers',
        url: '/people/speakers',
        // The area has the same label as its only page, and both urls and states of people stay
        // together although the sidebar separates them.
        load: () => import('../people/table/speakers-page.component').then((m) => m.SpeakersPageComponent),
      },
    ],
  },
  {
    item: 'PARTICIPANTS_CLASSIFICATION',
    label: $localize`:@@org-admin-submenu.title.participants:Participants`,
    icon: 'kiv-org-admin-participant',
    // The explicit check for an event carries weight, because `!hasTicketing` is true without one.
    // All three must hold: an event with the feature but with ticketing on does not get this area.
    isShown: (rights) => hasEvent(rights) && rights.features.participantsMenuTab.isEnabled && !hasTicketing(rights),
    pages: [
      {
        item: 'PARTICIPANTS_CLASSIFICATION',
        label: $localize`:@@org-admin-submenu.title.classification_tags:Classification tags`,
        state: 'org-admin-taxonomy-lib.participants',
        url: '/participants/classification',
        // Whenever this area appears, the tags page for tickets passes its condition too, so the
        // same component is then reachable through two entries.
        load: () => import('../tags/ticket-tags-page.component').then((m) => m.TicketTagsPageComponent),
      },
    ],
  },
  {
    item: 'MEETING_SPOTS',
    label: $localize`:@@org-admin-submenu.title.meeting_spots:Meeting spots`,
    icon: 'kiv-org-admin-meeting-spots',
    // Either kind of spot opens the area; the page for networking tables narrows it down again.
    isShown: ({ event }) => !!event && (event.isSpotEnabled || event.isVipSpotEnabled),
    pages: [
      {
        item: 'MEETING_SPOTS',
        label: $localize`:@@org-admin-submenu.title.meeting_spots:Meeting spots`,
        state: 'org-admin-meeting-spots-lib.list',
        url: '/meeting-spot',
        // This url is also the beginning of the next page's url, so matching by prefix alone would
        // confuse the two.
        load: () => import('../meetings/spots/spots-page.component').then((m) => m.SpotsPageComponent),
      },
      {
        item: 'MEETING_SPOTS_NETWORKING',
        label: $localize`:@@org_admin.menu.networking_reservations:Meetings at networking tables`,
        state: 'org-admin-meeting-spots-lib.networking',
        url: '/meeting-spot/networking',
        // An event with `isSpotEnabled` but not `isVipSpotEnabled` gets the area with the list of
        // spots, without this page.
        isShown: ({ event }) => !!event?.isVipSpotEnabled,
        load: () =>
          import('../meetings/reservations/networking-table-reservations.component').then((m) => m.NetworkingTableReservationsComponent),
      },
    ],
  },
  {
    item: 'PARTNER_MEETINGS',
    label: $localize`:@@sidebar_menu.partner_meetings:Partner meetings`,
    icon: 'kiv-org-admin-partner-meetings',
    // One of the two kinds of booth is enough. Each kind then has its own page below with the
    // matching half of this condition.
    isShown: ({ event }) => !!event && (event.eventBoothConfig.isEnabled || event.eventPhoneBoothConfig.isEnabled),
    pages: [
      {
        item: 'ON_SITE_PARTNER_MEETING_RESERVATIONS',
        label: $localize`:@@org_admin.menu.on_site_meetings:On-site meetings`,
        state: 'org-admin-partner-meetings-lib.on-site',
        url: '/spot/on-site-meeting-reservations',
        // With only phone booths enabled this is false, which leaves the virtual meetings and the
        // settings.
        isShown: ({ event }) => !!event?.eventBoothConfig.isEnabled,
        load: () => import('../meetings/partners/on-site-meetings-page.component').then((m) => m.OnSiteMeetingsPageComponent),
      },
      {
        item: 'VIRTUAL_PARTNER_MEETING_RESERVATIONS',
        label: $localize`:@@org_admin.menu.virtual_meetings:Virtual meetings`,
        state: 'org-admin-partner-meetings-lib.virtual',
        url: '/spot/virtual-meeting-reservations',
        // The counterpart for phone booths. Changing which setting counts here means changing the
        // area's condition as well, or the area could open without its page.
        isShown: ({ event }) => !!event?.eventPhoneBoothConfig.isEnabled,
        load: () => import('../meetings/partners/virtual-meetings-page.component').then((m) => m.VirtualMeetingsPageComponent),
      },
      {
        item: 'PARTNER_MEETING_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-partner-meetings-lib.settings',
        url: '/spot/partner-meeting-settings',
        // Applies to both kinds of meeting, so it asks for nothing beyond the area's condition.
        load: () =>
          import('../meetings/settings/partner-meeting-settings-page.component').then((m) => m.PartnerMeetingSettingsPageComponent),
      },
    ],
  },
  {
    item: 'PARTICIPANT_MEETINGS',
    label: $localize`:@@org-admin-submenu.title.participant_meetings:Participant meetings`,
    icon: 'kiv-org-admin-participant-meetings',
    // `isSpotEnabled` opens this area and that of meeting spots. `isPhoneSpotEnabled` opens only
    // this one, and `isVipSpotEnabled` only the other.
    isShown: ({ event }) => !!event && (event.isSpotEnabled || event.isPhoneSpotEnabled),
    pages: [
      {
        item: 'PARTICIPANT_MEETINGS_RESERVATIONS',
        label: $localize`:@@org_admin.menu.reservations:Reservations`,
        state: 'org-admin-participant-meetings-lib.reservations',
        url: '/spot/reservations',
        // The urls of participant meetings and of partner meetings both begin with `/spot`, so
        // that part does not tell the areas apart.
        load: () => import('../meetings/reservations/reservations-page.component').then((m) => m.ReservationsPageComponent),
      },
      {
        item: 'PARTICIPANT_MEETINGS_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-participant-meetings-lib.settings',
        url: '/spot/settings',
        // Labelled as settings, the page consists of the component for networking times.
        load: () => import('../meetings/settings/networking-times-page.component').then((m) => m.NetworkingTimesPageComponent),
      },
    ],
  },
  {
    item: 'VENDORS',
    label: $localize`:@@org-admin-submenu.title.sponsors_and_exhibitors:Sponsors & Exhibitors`,
    icon: 'kiv-org-admin-vendor',
    isShown: hasEvent,
    pages: [
      {
        item: 'VENDORS_LIST',
        label: $localize`:@@org_admin.menu.vendors:Exhibitors`,
        state: 'org-admin-vendor-lib.list',
        url: '/vendor/list',
        // The component asks `adminOrgId()` and `adminEvent()` for the event itself, so nothing
        // has to be passed along here.
        load: () => import('../exhibitors/table/exhibitors-page.component').then((m) => m.ExhibitorsPageComponent),
      },
      {
        item: 'VENDORS_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-vendor-lib.settings',
        url: '/vendor/settings',
        // The question before publishing sends users to "Settings" for new categories. If this
        // label changes, that text in `PublicationService` should follow.
        load: () => import('../exhibitors/settings/exhibitor-settings-page.component').then((m) => m.ExhibitorSettingsPageComponent),
      },
    ],
  },
  {
    item: 'PRODUCTS',
    label: $localize`:@@products:Products`,
    icon: 'kiv-org-admin-products',
    // Without an event the optional chain gives undefined, which the double negation turns into
    // false.
    isShown: ({ event }) => !!event?.products.isEnabled,
    pages: [
      {
        item: 'PRODUCTS_LIST',
        label: $localize`:@@products:Products`,
        state: 'org-admin-product-lib.list',
        url: '/product/list',
        load: () => import('../products/products-page.component').then((m) => m.ProductsPageComponent),
      },
      {
        item: 'PRODUCTS_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-product-lib.settings',
        url: '/product/settings',
        load: () => import('../products/product-settings-page.component').then((m) => m.ProductSettingsPageComponent),
      },
    ],
  },
  {
    item: 'PAGES',
    label: $localize`:@@org-admin-submenu.title.pages:Custom tabs`,
    icon: 'kiv-org-admin-info',
    isShown: hasEvent,
    pages: [
      {
        item: 'PAGES',
        label: $localize`:@@org-admin-submenu.title.pages:Custom tabs`,
        state: 'org-admin-page-lib.pages',
        url: '/pages',
        // A single-segment url, as the area has just this page.
        load: () => import('../pages/pages-page.component').then((m) => m.PagesPageComponent),
      },
    ],
  },
  {
    item: 'BOOKING',
    label: $localize`:@@org_admin.menu.booking:Bookings`,
    icon: 'kiv-org-admin-booking',
    // The union of the conditions that the pages below use one by one. A new kind of booking has
    // to be added here too, or its page would sit in a hidden area.
    isShown: (rights) => hasBookings(rights) || hasSessionBookings(rights) || hasPartnerBookings(rights),
    pages: [
      {
        item: 'BOOKING',
        label: $localize`:@@org_admin.menu.registration:Registration`,
        state: 'org-admin-booking-lib.list',
        url: '/booking/list',
        isShown: hasBookings,
        load: () => import('../bookings/registrations/registrations-page.component').then((m) => m.RegistrationsPageComponent),
      },
      {
        item: 'BOOKING_TICKETS',
        label: $localize`:@@sidebar_menu.ticketing:Ticketing`,
        state: 'org-admin-booking-lib.ticket',
        url: '/booking/ticket',
        isShown: hasBookings,
        // Bears the same label as the area `TICKETING`, but hangs on the booking setting and not
        // on the ticketing configuration. An event with both enabled has two entries of that name.
        load: () => import('../bookings/event-tickets/event-tickets-page.component').then((m) => m.EventTicketsPageComponent),
      },
      {
        item: 'BOOKING_SESSIONS',
        label: $localize`:@@org_admin.menu.session_booking:Session booking`,
        state: 'org-admin-booking-lib.session-booking',
        url: '/booking/session-booking',
        isShown: hasSessionBookings,
        // Can be the reason for the area to appear even when registration is off.
        load: () => import('../bookings/purchases/session-bookings-page.component').then((m) => m.SessionBookingsPageComponent),
      },
      {
        item: 'BOOKING_PARTNERS',
        label: $localize`:@@org_admin.menu.partner_booking:Partner booking`,
        state: 'org-admin-booking-lib.partner-booking',
        url: '/booking/partner-booking',
        isShown: hasPartnerBookings,
        // Lives in the same folder as the session bookings, but has its own switch, so either can
        // be on without the other.
        load: () => import('../bookings/purchases/partner-bookings-page.component').then((m) => m.PartnerBookingsPageComponent),
      },
      {
        item: 'BOOKING_EMAIL',
        label: $localize`:@@org_admin.menu.email_settings:Email settings`,
        state: 'org-admin-booking-lib.email',
        url: '/booking/email',
        // Has no condition, so it comes with every kind of booking. An event with partner bookings
        // alone gets that page and this one.
        load: () => import('../bookings/settings/booking-email-page.component').then((m) => m.BookingEmailPageComponent),
      },
      {
        item: 'BOOKING_SETTINGS',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-booking-lib.settings',
        url: '/booking/settings',
        isShown: hasBookings,
        // Bound to registration: with only session or partner bookings the area appears without
        // these settings.
        load: () => import('../bookings/settings/booking-settings-page.component').then((m) => m.BookingSettingsPageComponent),
      },
    ],
  },
  {
    item: 'TICKETING',
    label: $localize`:@@sidebar_menu.ticketing:Ticketing`,
    icon: 'kiv-org-admin-ticketing',
    isShown: hasTicketing,
    pages: [
      {
        item: 'TICKETING_CONFIGURATION',
        label: $localize`:@@org_admin.menu.ticketing_configuration:Configuration`,
        state: 'org-admin-ticketing-lib.configuration',
        url: '/ticketing/config',
        // The state ends in `configuration`, the url in `config`, and the component is the one for
        // categories. All three spellings are in use, so change them separately.
        load: () => import('../ticketing/categories/categories-page.component').then((m) => m.CategoriesPageComponent),
      },
      {
        item: 'TICKETING_TICKETS',
        label: $localize`:@@org_admin.menu.tickets:Tickets`,
        state: 'org-admin-ticketing-lib.tickets',
        url: '/ticketing/list',
        // Here the state says `tickets` while the url says `list`.
        load: () => import('../ticketing/tickets/tickets-page.component').then((m) => m.TicketsPageComponent),
      },
    ],
  },
  {
    item: 'INVITE_INVITATIONS',
    label: $localize`:@@org-admin-submenu.title.invitations:Invitations`,
    icon: 'kiv-org-admin-invite',
    isShown: hasEvent,
    pages: [
      {
        item: 'INVITE_INVITES_LIST',
        label: $localize`:@@org-admin-submenu.title.invitations:Invitations`,
        state: 'org-admin-invite-lib.list',
        url: '/invite/list',
        load: () => import('../invitations/table/invitations-page.component').then((m) => m.InvitationsPageComponent),
      },
      {
        item: 'INVITE_BASIC',
        label: $localize`:@@org_admin.menu.settings:Settings`,
        state: 'org-admin-invite-lib.basic',
        url: '/invite/basic',
        // The entry is labelled as settings and has the state `basic`, while the component deals
        // with the actions for invitations.
        load: () => import('../invitations/actions/invitation-actions-page.component').then((m) => m.InvitationActionsPageComponent),
      },
    ],
  },
  {
    item: 'ANNOUNCE',
    label: $localize`:@@org_admin.menu.announce:Announcements`,
    icon: 'kiv-org-admin-announce',
    isShown: hasEvent,
    pages: [
      {
        item: 'ANNOUNCE',
        label: $localize`:@@org_admin.menu.announce:Announcements`,
        state: 'org-admin-announce-lib.announce',
        url: '/announce',
        load: () => import('../announcements/announcement-page.component').then((m) => m.AnnouncementPageComponent),
      },
      {
        item: 'ANNOUNCE_GROUPS',
        label: $localize`:@@org_admin.menu.groups:Groups`,
        state: 'org-admin-announce-lib.groups',
        url: '/groups',
        // Belongs to the announcements by its state and its place in the sidebar, yet its url
        // stands at the top level and not below `/announce`.
        load: () => import('../groups/groups-page.component').then((m) => m.GroupsPageComponent),
      },
    ],
  },
];
