/** What the user has told the browser about this page's notifications. Nothing in a browser that cannot show any. */
export function notificationPermission(): NotificationPermission | undefined {
  return globalThis.Notification?.permission;
}
