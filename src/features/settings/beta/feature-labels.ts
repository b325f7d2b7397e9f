import type { FeatureFlag, FeatureService } from '@core/features/feature.service';

type FlagName = { [K in keyof FeatureService]: FeatureService[K] extends FeatureFlag ? K : never }[keyof FeatureService];

/** What is different while a beta feature is on. */
export const featureLabels: Readonly<Record<FlagName, string>> = {
  asyncGeneratedFiles: $localize`:@@settings_lib.settings.beta_features.async_generated_files:Exports are made in the background`,
  extendNowLiveScreen: $localize`:@@settings_lib.settings.beta_features.extend_now_live_screen:An event's menu begins with its home`,
  newLectureForm: $localize`:@@settings_lib.settings.beta_features.new_lecture_form:New form for sessions`,
  esOrgProfile: $localize`:@@settings_lib.settings.beta_features.es_org_profile:New search for participants`,
  newSpeakerForm: $localize`:@@settings_lib.settings.beta_features.new_speaker_form:New form for speakers`,
  newProductForm: $localize`:@@settings_lib.settings.beta_features.new_product_form:New form for products`,
  rescheduleMeeting: $localize`:@@settings_lib.settings.beta_features.reschedule_meeting:Propose another time for a meeting`,
  newAgencyEventForm: $localize`:@@settings_lib.settings.beta_features.new_agency_event_form:New form for an agency's events`,
  helpBox: $localize`:@@settings_lib.settings.beta_features.help_box:Help beside the settings of an event`,
  pagesList: $localize`:@@settings_lib.settings.beta_features.pages_list:New list of an event's information pages`,
  mobileOrgSelect: $localize`:@@settings_lib.settings.beta_features.mobile_org_select:Phones choose the event on a page of its own`,
  scores: $localize`:@@settings_lib.settings.beta_features.scores:Search results show how well they match`,
  pushNotificationsForCalendarView: $localize`:@@settings_lib.settings.beta_features.push_notifications_for_calendar_view:Reminders of what is in your calendar`,
  openGroup: $localize`:@@settings_lib.settings.beta_features.open_group:Groups in the menu of an event`,
  profileEdit: $localize`:@@settings_lib.settings.beta_features.profile_edit:Complete your personal profile from an event's menu`,
  newOrgMenuPage: $localize`:@@settings_lib.settings.beta_features.new_org_menu_page:Organisers arrange the event's menu`,
  people: $localize`:@@settings_lib.settings.beta_features.people:Organisers have a table of all people`,
  participantsMenuTab: $localize`:@@settings_lib.settings.beta_features.participants_menu_tab:Organisers have an area for participants`,
  emailCampaigns: $localize`:@@settings_lib.settings.beta_features.email_campaigns:Organisers design their e-mails`,
  newEmailConfigurations: $localize`:@@settings_lib.settings.beta_features.new_email_configurations:New settings for e-mails`,
  newAdminLectureTable: $localize`:@@settings_lib.settings.beta_features.new_admin_lecture_table:Organisers plan sessions in a table of rooms`,
  emailTemplateView: $localize`:@@settings_lib.settings.beta_features.email_template_view:Organisers choose the layout of their e-mails`,
};

export function featureLabel({ name }: FeatureFlag): string {
  return featureLabels[name as FlagName];
}
