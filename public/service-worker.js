// Receives push messages from the backend, also while no page is open. It caches no files and intercepts no requests. Its counterpart in
// the page is src/core/push/service-worker.service.ts.

self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('message', (event) => event.waitUntil(answer(event)));
self.addEventListener('push', (event) => event.waitUntil(receive(event.data?.json() ?? {})));
self.addEventListener('notificationclick', (event) => event.waitUntil(open(event.notification)));

async function answer({ data: message, ports: [port] }) {
  try {
    if (message?.messageType !== 'SET_AUTHENTICATION') throw new Error(`unknown message: ${message?.messageType}`);
    // The worker sends no requests, so it does not store the token.
    if (!message.data) await endPush();
    port?.postMessage({ success: true, data: null });
  } catch (error) {
    port?.postMessage({ success: false, error: error.message });
  }
}

async function endPush() {
  const subscription = await self.registration.pushManager.getSubscription();
  await subscription?.unsubscribe();
  for (const notification of await self.registration.getNotifications()) notification.close();
}

/** `notification` has the title and the body. `data` has the token of the link, and under `channel` messages for the app, as JSON. */
async function receive({ notification, data: { hyperlink, channel } = {} }) {
  const pages = await appPages();
  if (channel) for (const page of pages) page.postMessage({ messageType: 'CHANNEL', data: JSON.parse(channel) });
  if (!notification) return;

  const { title, body } = notification;
  const inUse = pages.find(({ focused }) => focused);
  if (inUse) inUse.postMessage({ messageType: 'CHANNEL', data: [{ type: 'NOTIFICATION', data: { title, body, hyperlink } }] });
  else await self.registration.showNotification(title, { body, icon: 'icons/icon-192.png', data: hyperlink });
}

async function open(notification) {
  notification.close();
  const hyperlink = notification.data;
  const [page] = await appPages();
  if (!page) return self.clients.openWindow(self.registration.scope + (hyperlink ? `#/action/${encodeURIComponent(hyperlink)}` : ''));
  if (hyperlink) page.postMessage({ messageType: 'NOTIFICATION_CLICKED', data: hyperlink });
  return page.focus();
}

/** The tabs that show the app, the last one used first. */
async function appPages() {
  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  return pages.filter(({ url }) => url.split(/[?#]/)[0] === self.registration.scope);
}
