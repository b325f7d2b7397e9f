import { agendaScreens } from './agenda-lib-route.service';
import { callScreens } from './call-lib-route.service';
import { closedDownScreens } from './closed-down-lib-route.service';
import { contentReportScreens } from './content-report-lib-route.service';
import { createChatScreens } from './create-chat-lib-route.service';
import { createEventScreens } from './create-event-lib-route.service';
import { createGroupScreens } from './create-group-lib-route.service';
import { directoryScreens } from './directory-lib-route.service';
import { editEventBoothScreens } from './edit-event-booth-lib-route.service';
import { homeScreens } from './home-lib-route.service';
import { inboxScreens } from './inbox-lib-route.service';
import { mapScreens } from './map-lib-route.service';
import { networkingTableScreens } from './networking-table-lib-route.service';
import { newsScreens } from './news-lib-route.service';
import { oAuthConsentScreens } from './oauth-consent-lib-route.service';
import { orgSelectScreens } from './org-select-lib-route.service';
import { pageScreens } from './page-lib-route.service';
import { pairFinderScreens } from './pair-finder-lib-route.service';
import { participantScreens } from './participant-lib-route.service';
import { productScreens } from './product-lib-route.service';
import { profileConnectScreens } from './profile-connect-lib-route.service';
import { programScreens } from './program-lib-route.service';
import { proposalScreens } from './proposal-lib-route.service';
import { settingsScreens } from './settings-lib-route.service';
import { speedDateScreens } from './speed-date-lib-route.service';
import { unconferenceScreens } from './unconference-lib-route.service';
import { vendorScreens } from './vendor-lib-route.service';
import type { AnyScreen } from './screen';

/** All screens that have a route service of their own. */
export const screens: readonly AnyScreen[] = [
  agendaScreens,
  callScreens,
  closedDownScreens,
  contentReportScreens,
  createChatScreens,
  createEventScreens,
  createGroupScreens,
  directoryScreens,
  editEventBoothScreens,
  homeScreens,
  inboxScreens,
  mapScreens,
  networkingTableScreens,
  newsScreens,
  oAuthConsentScreens,
  orgSelectScreens,
  pageScreens,
  pairFinderScreens,
  participantScreens,
  productScreens,
  profileConnectScreens,
  programScreens,
  proposalScreens,
  settingsScreens,
  speedDateScreens,
  unconferenceScreens,
  vendorScreens,
].flatMap((screens) => Object.values<AnyScreen>(screens));
