/*
 * Gives each beta feature the sentence that the settings show for it. The names are derived from
 * the type of `FeatureService`, so the compiler keeps the table and the flags in step, and
 * `featureLabel` only has to look one up.
 */
import type { FeatureFlag, FeatureService } from '@core/features/feature.service';

/**
 * Each property that holds a `FeatureFlag` is mapped to its own name, each other one to `never`,
 * which vanishes from the union. The record below therefore needs a label for every flag: a new
 * flag without one does not compile, nor does a label whose flag is gone.
 */
type FlagName = { [K in keyof FeatureService]: FeatureService[K] extends FeatureFlag ? K : never }[keyof FeatureService];

/** What is different while a beta feature is on. */
const featureLabels: Readonly<Record<FlagName, string>> = {
  asyncGeneratedFiles: $localize`:@@settings_lib.settings.beta_features.async_generated_files:Exports are made in the background`,
  extendNowLiveScreen: $localize`:@@settings_lib.settings.beta_features.extend_now_live_screen:An event's menu begins with its home`,
  esOrgProfile: $localize`:@@settings_lib.settings.beta_features.es_org_profile:New search for participants`,
  rescheduleMeeting: $localize`:@@settings_lib.settings.beta_features.reschedule_meeting:Propose another time for a meeting`,
  helpBox: $localize`:@@settings_lib.settings.beta_features.help_box:Help beside the settings of an event`,
  mobileOrgSelect: $localize`:@@settings_lib.settings.beta_features.mobile_org_select:Phones choose the event on a page of its own`,
  scores: $localize`:@@settings_lib.settings.beta_features.scores:Search results show how well they match`,
  pushNotificationsForCalendarView: $localize`:@@settings_lib.settings.beta_features.push_notifications_for_calendar_view:Reminders of what is in your calendar`,
  profileEdit: $localize`:@@settings_lib.settings.beta_features.profile_edit:Complete your personal profile from an event's menu`,
  newOrgMenuPage: $localize`:@@settings_lib.settings.beta_features.new_org_menu_page:Organisers arrange the event's menu`,
  people: $localize`:@@settings_lib.settings.beta_features.people:Organisers have a table of all people`,
  participantsMenuTab: $localize`:@@settings_lib.settings.beta_features.participants_menu_tab:Organisers have an area for participants`,
  emailCampaigns: $localize`:@@settings_lib.settings.beta_features.email_campaigns:Organisers design their emails`,
  emailTemplateView: $localize`:@@settings_lib.settings.beta_features.email_template_view:Organisers choose the layout of their emails`,
};

/**
 * Precondition: `name` is the property under which `FeatureService` holds the flag. The cast
 * states this to the compiler; nothing tests it at run time.
 */
export function featureLabel({ name }: FeatureFlag): string {
  return featureLabels[name as FlagName];
}
