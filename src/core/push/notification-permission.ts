/** The page's notification permission. Undefined in a browser without notifications. */
export function notificationPermission(): NotificationPermission | undefined {
  return globalThis.Notification?.permission;
}
