/*
 * Declares one settings card as data. For each field, `read` takes its value out of the event and
 * `send` wraps an edited value in the part of the organization's JSON that holds it; some fields
 * also compute a hint or their visibility from the values now in the form. `losses` works on the
 * same field names: from what was changed or switched off it builds a list of what the event would
 * lose. The lists of names above and below the helper for tab names must therefore agree with the
 * keys of `fields`.
 */
import { inject } from '@angular/core';
import type { TranslatedText, TranslatedTextJson } from '@core/locale/translated-text.api';
import { Course } from '@repositories/organization/course';
import { EventType } from '@repositories/organization/event-type';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { choice, settingsCard, toggle, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { FeatureLossesService } from './feature-losses.service';

/** The name of the menu's tab, beside the switch for what the tab shows. It can be chosen before that is switched on. */
export function tabLabel(read: (event: EventSource) => TranslatedText, send: (text: TranslatedTextJson) => OrganizationFields) {
  // All tab names of this card are made here, so a change of the limit of 20 or of the place
  // beside the switch reaches them all. `read` and `send` are passed on as they are; the caller
  // has to name the same property in both.
  return translatedField({ label: $localize`:@@menu_tab_label:Menu tab label`, maxlength: 20, isBeside: true, read, send });
}

/** What participants see of the event, and book in it. */
const forParticipants = [
  ...['isParticipantsEnabled', 'isMatchesEnabled', 'isSpeakersEnabled', 'isSpeakerRatingEnabled', 'isVendorEnabled', 'isSponsorEnabled'],
  ...['isVipSpotEnabled', 'isVideoLectureEnabled', 'isVideoVendorEnabled', 'isPortfolioPageEnabled'],
];
/**
 * The keys are names of fields in the card, the values the types of meetings that end with them.
 * `isVipSpotEnabled` covers two types and is also in `forParticipants`, so switching it off adds
 * to two entries of the losses. The keys are typed as plain strings: the compiler does not notice
 * when a field is renamed and its key here is not.
 */
const meetings: Readonly<Record<string, readonly EventType[]>> = {
  isVipSpotEnabled: [EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT],
  isSpotEnabled: [EventType.SPOT],
  isPhoneSpotEnabled: [EventType.PHONE_SPOT],
  isBoothEnabled: [EventType.BOOTH],
  isPhoneBoothEnabled: [EventType.PHONE_BOOTH],
};

/** Which parts the event has, and what their tabs are called. */
export const generalFeaturesCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.general_features:General features`,
  fields: {
    course: choice({
      label: $localize`:@@org_admin.config_lib.course:How people take part`,
      choices: [
        { value: Course.HYBRID, label: $localize`:@@hybrid:Hybrid` },
        { value: Course.ONLINE, label: $localize`:@@virtual:Virtual` },
        { value: Course.ON_PREMISE, label: $localize`:@@onsite:On-site` },
      ],
      read: (event) => event.course,
      // The form holds a `Course`, so it is converted for the request, whereas the switches send
      // their booleans as they are.
      send: (course) => ({ course: Course.toJson(course) }),
    }),

    isParticipantsEnabled: toggle({
      heading: $localize`:@@org-admin-submenu.title.participants:Participants`,
      label: $localize`:@@org_admin.config_lib.participants:List of participants`,
      read: (event) => event.isParticipantsEnabled,
      // The parameter's name becomes the JSON key: switching this off sends `{
      // isParticipantsEnabled: false }`. The other switches that use this shorthand depend on
      // their parameter's name in the same way.
      send: (isParticipantsEnabled) => ({ isParticipantsEnabled }),
    }),
    participantsTab: tabLabel(
      (event) => event.participantsTabSource,
      (participantsTab) => ({ participantsTab }),
    ),
    isMatchesEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.matches:Best matches`,
      // One form with a `keywords` property is enough for the first text. `in` tests only that the
      // property exists, so it counts even if its value is null; an event without forms gets the
      // second text.
      hint: (_, { onboardForm }) =>
        onboardForm.forms.some((form) => 'keywords' in form)
          ? $localize`:@@org_admin.config_lib.matches_hint:People whose interests fit those of the participant`
          : $localize`:@@org_admin.config_lib.no_keywords:Nobody matches yet: the event does not ask people what interests them.`,
      read: (event) => event.isMatchesEnabled,
      send: (isMatchesEnabled) => ({ isMatchesEnabled }),
    }),
    matchesTab: tabLabel(
      (event) => event.matchesTabSource,
      (matchesTab) => ({ matchesTab }),
    ),

    isSpeakersEnabled: toggle({
      heading: $localize`:@@org_admin.menu.speakers:Speakers`,
      label: $localize`:@@org_admin.config_lib.speakers:Speaker list`,
      read: (event) => event.menuConfig.isSpeakersEnabled,
      // This switch and the name of its tab are both kept in `menuConfig`, and each sends only its
      // own key of it. When both are edited, the parts have to be merged key by key, since a
      // shallow merge of `{ menuConfig: { isSpeakersEnabled } }` and `{ menuConfig: { speakersTab
      // } }` would drop the first.
      send: (isSpeakersEnabled) => ({ menuConfig: { isSpeakersEnabled } }),
    }),
    speakersTab: tabLabel(
      (event) => event.menuConfig.speakersTabSource,
      (speakersTab) => ({ menuConfig: { speakersTab } }),
    ),
    isProposalEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.proposals:Proposals for sessions`,
      // Unlike the speaker list under the same heading, this is a property of the event itself and
      // not of `menuConfig`.
      read: (event) => event.isProposalEnabled,
      send: (isProposalEnabled) => ({ isProposalEnabled }),
    }),
    proposalTab: tabLabel(
      (event) => event.proposalTabSource,
      (proposalTab) => ({ proposalTab }),
    ),
    isSpeakerRatingEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.speaker_rating:Participants rate speakers`,
      help: 'SPEAKER_RATING_TOGGLE',
      read: (event) => event.isSpeakerRatingEnabled,
      send: (isSpeakerRatingEnabled) => ({ isSpeakerRatingEnabled }),
    }),
    isSpeakerRatingPublic: toggle({
      label: $localize`:@@org_admin.config_lib.speaker_rating_public:Everybody sees the ratings of speakers`,
      help: 'SPEAKER_RATING_PUBLIC_TOGGLE',
      isBeside: true,
      // This goes by the value in the form and not by the stored event, so the switch appears once
      // ratings are switched on there. `!!` makes a missing value count as off.
      isShown: ({ isSpeakerRatingEnabled }) => !!isSpeakerRatingEnabled,
      read: (event) => event.isSpeakerRatingPublic,
      send: (isSpeakerRatingPublic) => ({ isSpeakerRatingPublic }),
    }),
    topSpeakersLabelSource: translatedField({
      label: $localize`:@@org_admin.config_lib.top_speakers:Top speakers heading`,
      read: (event) => event.topSpeakersLabelSource,
      // The field carries the name of the event's property, but the JSON key has no `Source` at
      // its end.
      send: (topSpeakersLabel) => ({ topSpeakersLabel }),
    }),

    isVendorEnabled: toggle({
      heading: $localize`:@@org-admin-submenu.title.sponsors_and_exhibitors:Sponsors & Exhibitors`,
      label: $localize`:@@org_admin.config_lib.exhibitors:Exhibitor list`,
      read: (event) => event.isVendorEnabled,
      send: (isVendorEnabled) => ({ isVendorEnabled }),
    }),
    vendorTab: tabLabel(
      (event) => event.vendorTabSource,
      (vendorTab) => ({ vendorTab }),
    ),
    isSponsorEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.sponsors:List of sponsors`,
      read: (event) => event.isSponsorEnabled,
      send: (isSponsorEnabled) => ({ isSponsorEnabled }),
    }),
    sponsorTab: tabLabel(
      (event) => event.sponsorTabSource,
      (sponsorTab) => ({ sponsorTab }),
    ),
    isVendorSponsorCombined: toggle({
      label: $localize`:@@org_admin.config_lib.partners:One list of partners in place of both`,
      // Where it is on, it can be switched off without the list of sponsors.
      isShown: ({ isVendorEnabled, isSponsorEnabled }, event) => !!isVendorEnabled && (!!isSponsorEnabled || event.isVendorSponsorCombined),
      // The stored value also counts for whether the switch is shown. With exhibitors on and
      // sponsors off in the form, it is shown if this is true and hidden if it is false; with
      // exhibitors off it is hidden in both cases.
      read: (event) => event.isVendorSponsorCombined,
      send: (isVendorSponsorCombined) => ({ isVendorSponsorCombined }),
    }),
    isVendorSpeakerEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.exhibitor_speakers:Exhibitors name speakers`,
      help: 'VENDOR_SPEAKER_ENABLED_TOGGLE',
      read: (event) => event.isVendorSpeakerEnabled,
      send: (isVendorSpeakerEnabled) => ({ isVendorSpeakerEnabled }),
    }),
    isCreateVendorFormEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.exhibitor_form:Form for new exhibitors`,
      help: 'VENDOR_FORM_ENABLED_TOGGLE',
      isBeside: true,
      read: (event) => event.isCreateVendorFormEnabled,
      send: (isCreateVendorFormEnabled) => ({ isCreateVendorFormEnabled }),
    }),

    isVipSpotEnabled: toggle({
      heading: $localize`:@@org_admin.config_lib.meetings:Meetings`,
      label: $localize`:@@screens.networking_tables:Networking tables`,
      read: (event) => event.isVipSpotEnabled,
      send: (isVipSpotEnabled) => ({ isVipSpotEnabled }),
    }),
    vipSpotTab: tabLabel(
      (event) => event.vipSpotTabSource,
      (vipSpotTab) => ({ vipSpotTab }),
    ),
    isSpotEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.spots:Participants meet at meeting spots`,
      // The hint follows the course chosen in the form. It does not change the switch, which can
      // stay on in a virtual event; `losses` therefore handles that change of course separately.
      hint: ({ course }) =>
        course === Course.ONLINE ? $localize`:@@org_admin.config_lib.spots_online:This is not possible in a virtual event.` : '',
      read: (event) => event.isSpotEnabled,
      send: (isSpotEnabled) => ({ isSpotEnabled }),
    }),
    isPhoneSpotEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.phone_spots:Participants meet in video calls`,
      isBeside: true,
      read: (event) => event.isPhoneSpotEnabled,
      send: (isPhoneSpotEnabled) => ({ isPhoneSpotEnabled }),
    }),
    isBoothEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.booths:Exhibitors take meetings at their booth`,
      read: (event) => event.eventBoothConfig.isEnabled,
      // The JSON key is `isEnabled` inside an object of its own, while `meetings` and `losses`
      // know the switch by its field name. Video calls below have the same shape in another
      // object, so the two paths must not be mixed up.
      send: (isEnabled) => ({ eventBoothConfig: { isEnabled } }),
    }),
    isPhoneBoothEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.phone_booths:Exhibitors take meetings in video calls`,
      isBeside: true,
      read: (event) => event.eventPhoneBoothConfig.isEnabled,
      send: (isEnabled) => ({ eventPhoneBoothConfig: { isEnabled } }),
    }),

    isVideoLectureEnabled: toggle({
      heading: $localize`:@@org_admin.config_lib.media:Videos and documents`,
      label: $localize`:@@org_admin.config_lib.lecture_videos:Sessions have videos of their own`,
      read: (event) => event.videos.isLectureEnabled,
      send: (isLectureEnabled) => ({ videos: { isLectureEnabled } }),
    }),
    isVideoVendorEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.exhibitor_videos:A video at the top of exhibitors’ pages`,
      isBeside: true,
      read: (event) => event.videos.isVendorEnabled,
      // Inside `videos`, this is a different flag from the top-level `isVendorEnabled` of the
      // exhibitor list, despite the same name.
      send: (isVendorEnabled) => ({ videos: { isVendorEnabled } }),
    }),
    isPortfolioPageEnabled: toggle({
      label: $localize`:@@org_admin.config_lib.portfolio:Documents on profiles and pages`,
      read: (event) => event.pageConfig.portfolio.isEnabled,
      // The flag lies two objects deep: switching it on sends `{ pageConfig: { portfolio: {
      // isEnabled: true } } }`. The form for info pages reads the same flag to decide whether it
      // offers documents.
      send: (isEnabled) => ({ pageConfig: { portfolio: { isEnabled } } }),
    }),

    isTicketingEnabled: toggle({
      heading: $localize`:@@org_admin.config_lib.tickets_and_emails:Tickets and emails`,
      label: $localize`:@@sidebar_menu.ticketing:Ticketing`,
      read: (event) => event.ticketingConfig.isEnabled,
      send: (isEnabled) => ({ ticketingConfig: { isEnabled } }),
    }),
    isBookingEnabled: toggle({
      label: $localize`:@@org_admin.menu.booking:Bookings`,
      isBeside: true,
      read: (event) => event.isBookingEnabled,
      // Switching this off is what adds the entry of `ofRegistration` to the losses.
      send: (isBookingEnabled) => ({ isBookingEnabled }),
    }),
    isEmailCampaignEnabled: toggle({
      label: $localize`:@@sidebar_menu.email_campaigns:Email campaigns`,
      hint: $localize`:@@org_admin.config_lib.email_campaigns_hint:For organisers who have switched on the beta feature “Organisers design their emails”`,
      read: (event) => event.isEmailCampaignEnabled,
      send: (isEmailCampaignEnabled) => ({ isEmailCampaignEnabled }),
    }),
    isPoweredByVisible: toggle({
      label: $localize`:@@org_admin.config_lib.powered_by:Mivora’s logo at the end of emails`,
      read: (event) => event.isPoweredByVisible,
      send: (isPoweredByVisible) => ({ isPoweredByVisible }),
    }),
  },
  // This has two steps because `inject` works only in an injection context. The outer function
  // fetches the service there; the inner one keeps it and can be called later, outside such a
  // context.
  losses: () => {
    const losses = inject(FeatureLossesService);
    return ({ from: { orgId, course, isSpotEnabled }, values, isChanged, isOff, labelOf }) => {
      // A change to a virtual event ends the meetings at spots even if their switch stays on. From
      // HYBRID to ONLINE with spots enabled in `from`, this is true; from ON_PREMISE to HYBRID it
      // is false, and so it is if spots were not enabled before.
      const endsSpots = isSpotEnabled && isChanged('course') && values['course'] === Course.ONLINE;
      // Both reasons lead to the same single entry, so spots that are switched off together with a
      // change to ONLINE are not listed twice.
      const isOver = (name: string) => isOff(name) || (name === 'isSpotEnabled' && endsSpots);
      // The list has ten entries whatever was changed: two, then one for each of the five keys of
      // `meetings`, then three. An empty string stands where a condition does not hold, so it must
      // not be shown as a loss. `ofParticipants` has no condition and gets an empty list when none
      // of its fields is switched off.
      return [
        isChanged('course') ? losses.ofCourse(orgId, course, values['course'] as Course) : '',
        losses.ofParticipants(orgId, forParticipants.filter(isOff).map(labelOf)),
        ...Object.entries(meetings).map(([name, types]) => (isOver(name) ? losses.ofMeetings(orgId, types, labelOf(name)) : '')),
        isOff('isProposalEnabled') ? losses.ofProposals(orgId) : '',
        isOff('isTicketingEnabled') ? losses.ofTicketing(orgId) : '',
        isOff('isBookingEnabled') ? losses.ofRegistration(orgId) : '',
      ];
    };
  },
});
