/*
 * Builds the two objects that the browser's console works with: one that gives access to services
 * by name, and one with commands, samples and helpers. Both take everything from the injector that
 * is handed in, so a command acts on the same instances as the running screens. The module pulls
 * in many services and all samples, and `defineAccessors` therefore imports it dynamically. To
 * offer another service, an entry in the table is enough, because the getters are derived from it.
 */
import type { Injector, ProviderToken } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { FeatureService } from '@core/features/feature.service';
import { LocaleService } from '@core/locale/locale.service';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { DebugApiErrorService } from '@core/requests/debug-api-error.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { StorageService } from '@core/storage/storage.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { StaffOfVendorsService } from '@features/participants/shared/staff-of-vendors.service';
import { HistoryService } from '@navigation/history/history.service';
import { MenuService } from '@navigation/menu/menu.service';
import { AccountService } from '@repositories/account/account.service';
import { AgencyService } from '@repositories/agency/agency.service';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { EventService } from '@repositories/event/event.service';
import { FormatService } from '@repositories/format/format.service';
import { GroupService } from '@repositories/group/group.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { PostService } from '@repositories/post/post.service';
import { ProductService } from '@repositories/product/product.service';
import { RoomService } from '@repositories/room/room.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { ThemeLibService } from '@ui-kit/theme/theme-lib.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { UIRouter } from '@uirouter/angular';
import { firstValueFrom } from 'rxjs';
import { SampleLinksService } from '../links/sample-links.service';
import { calendar } from '../samples/calendar';
import * as content from '../samples/content';
import { events, group } from '../samples/events';
import { messages } from '../samples/messages';
import { people } from '../samples/people';
import { putSamples } from '../samples/put-samples';
import { debugApi } from './debug.api';
import { OpenedRecords } from './opened-records';
import { RouteQueriesService } from './route-queries.service';
import { SimulatedCallService } from './simulated-call.service';

/** By the names that the console offers. */
const services: Readonly<Record<string, ProviderToken<unknown>>> = {
  accountService: AccountService,
  agencyService: AgencyService,
  chatService: ChatService,
  configService: ConfigService,
  contactService: ContactService,
  currentTimeFacade: CurrentTimeFacade,
  debugApiErrorService: DebugApiErrorService,
  dialogService: DialogService,
  enrollmentService: EnrollmentService,
  eventLectureService: EventLectureService,
  eventService: EventService,
  featureService: FeatureService,
  formatService: FormatService,
  groupService: GroupService,
  historyService: HistoryService,
  httpApiCallService: HttpApiCallService,
  incomingMessageService: IncomingMessageService,
  localeService: LocaleService,
  loginService: LoginService,
  menuService: MenuService,
  onlineFacade: OnlineFacade,
  organizationService: OrganizationService,
  orgProfileService: OrgProfileService,
  periodBallotService: PeriodBallotService,
  phoneService: PhoneService,
  postService: PostService,
  productService: ProductService,
  roomService: RoomService,
  staffOfVendorsService: StaffOfVendorsService,
  storageService: StorageService,
  themeLibService: ThemeLibService,
  toastService: ToastService,
  unreadService: UnreadService,
  vendorService: VendorService,
};

/** The console lists only the injector of it, and completes the other names. */
export function createServices(injector: Injector): object {
  // Each entry becomes a property descriptor, not a value. The token is looked up when the name is
  // read, so building the object creates none of these services, and reading `chatService`, for
  // example, asks the injector for that one alone.
  const getters = Object.entries(services).map(([name, token]) => [name, { get: () => injector.get(token) }]);
  // Descriptors without `enumerable` default to hidden, which is why `Object.keys` gives just
  // `injector`, the one ordinary property. They have no setter either, so a name cannot be
  // assigned another value by mistake. The last two stand outside the table because `location` is
  // no token of its own but a part of the router.
  return Object.defineProperties(
    { injector },
    {
      ...Object.fromEntries(getters),
      router: { get: () => injector.get(UIRouter) },
      location: { get: () => injector.get(UIRouter).urlService },
    },
  );
}

/**
 * The helpers under `phone`, `route` and `opened` are fetched while the object is built. `opened`
 * was already created by `defineAccessors`, so it also knows the forms that were opened before the
 * commands were loaded. `show` waits for the first organisation that the menu emits and uses
 * `debugOrg` if that is null or undefined; it does not resolve while the menu emits nothing.
 */
export function createCommands(injector: Injector) {
  return {
    /** Puts the samples into the stores. */
    show: async () => putSamples(injector, (await firstValueFrom(injector.get(MenuService).orgId)) ?? 'debugOrg'),
    samples: { people, group, events, calendar, messages, ...content },
    phone: injector.get(SimulatedCallService),
    route: injector.get(RouteQueriesService),
    opened: injector.get(OpenedRecords),
    // A getter, unlike its neighbours, so that the service is first looked up when somebody reads
    // `links`. Copying this object with a spread would run the getter and lose that delay.
    get links() {
      return injector.get(SampleLinksService);
    },
    // Turns the stream of the call into a promise, which the console can await. `unvote('e1',
    // 'a1')` posts `{ eventId: 'e1', accountId: 'a1' }` and resolves with the first reply.
    unvote: (eventId: string, accountId: string) =>
      firstValueFrom(injector.get(HttpApiCallService).post(debugApi.unvote, { eventId, accountId })),
  };
}
