// Loaded together: users with a session need all of these, and the app starts faster for the others without them.
export { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
export { AttendanceService } from '@repositories/org-profile/attendance.service';
export { LiveMessagesService } from '@core/push/live-messages.service';
export { NotificationClearService } from '@core/push/notification-clear.service';
export { OrganizationService } from '@repositories/organization/organization.service';
export { VendorService } from '@repositories/vendor/vendor.service';
export { OrgRouteGuardService } from '../guards/org-route-guard.service';
export { AccountLocaleService } from '../layouts/account-locale.service';
export { CurrentNetworkService } from '../menu/current-network.service';
export { InitialNetworkMenuStateService } from '../menu/initial-network-menu-state.service';
export { NotificationClickActionService } from '../notifications/notification-click-action.service';
export { VersionUpdateAlertService } from '../notifications/version-update-alert.service';
export { ApplyOrgThemeService } from '../theme/apply-org-theme.service';
export { BackgroundStartService } from './background-start.service';
export { BootstrapService } from './bootstrap.service';
export { DeviceChangeRouteService } from './device-change-route.service';
export { SessionHomeRouteService } from './session-home-route.service';
