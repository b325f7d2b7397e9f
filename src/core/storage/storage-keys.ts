import type { StoragePlace } from './storage.service';

// All that the app keeps in the browser's storage, but for the records and files in `CacheDatabase`. Devices have these keys: whoever changes one
// loses what people have there.

/** For the device itself, whoever uses it. `StorageService` has it, and a logout leaves it. */
export interface DeviceKeys extends Record<StoragePlace, string> {
  DEVICE:
    | 'Mivora-color-theme'
    | 'Mivora-edit-session' // which ends with a logout
    | 'Mivora-features'
    | 'Mivora-fetched-organisers'
    | 'Mivora-fetched-people'
    | 'Mivora-first-device-login'
    | 'Mivora-help'
    | 'Mivora-last-login'
    | 'Mivora-locale'
    | 'Mivora-login-return'
    | 'Mivora-notification-bar-postponed'
    | 'Mivora-page-size'
    | 'Mivora-push-ended'
    | 'Mivora-push-question-postponed'
    | 'Mivora-session' // which ends with a logout
    | 'Mivora-storage-trial'
    | 'Mivora-swipe-hint-seen'
    | 'Mivora-updated-from'
    | 'Mivora-whitelabel'
    | 'last-login-email'
    | 'last-login-via'
    | 'mivora:app-review'
    | 'mivora:startup';
  TAB:
    | 'Mivora-backend'
    | 'Mivora-edit-session'
    | 'Mivora-led-on'
    | 'Mivora-led-to-frontend'
    | 'Mivora-push-started'
    | 'Mivora-reloaded-for-locale'
    | 'Mivora-waiting-since'
    | 'mivora-debug-overlay-lib';
}

/** For one account, or for a visitor. `AccountStorageService` has it, and a logout deletes it. */
export interface AccountKeys extends Record<StoragePlace, string> {
  DEVICE:
    | 'Mivora-contacts-read'
    | 'Mivora-contacts-upload'
    | 'Mivora-current-org'
    | 'Mivora-device-time'
    | 'Mivora-disabled-account'
    | 'Mivora-edition-colors'
    | 'Mivora-ended-session'
    | 'Mivora-event-colors'
    | `Mivora-favorite-notes-${string}`
    | `Mivora-favorites-${string}`
    | 'Mivora-first-run'
    | 'Mivora-hidden-calendars'
    | `Mivora-left-days-${string}`
    | 'Mivora-recent-networks'
    | 'Mivora-ringing-call'
    | 'Mivora-shown-zones'
    | `Mivora-submitted-${string}`
    | `Mivora-table-${string}`
    | 'Mivora-unsent'
    | 'Mivora-visit'
    | 'Mivora-visitor-chats'
    | 'Mivora-wanted-place'
    | 'vendorCardTickerPages';
  TAB:
    | 'Mivora-chat-drafts'
    | 'Mivora-entered-call'
    | `Mivora-interrupted-${string}`
    | `Mivora-profile-question-${string}`
    | `Mivora-ticket-shop-${string}`
    | 'Mivora-unsent'
    | 'Mivora-visit'
    | 'Mivora-wanted-place';
}
