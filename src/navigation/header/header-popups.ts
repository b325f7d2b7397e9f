import { InjectionToken, type Type } from '@angular/core';

/**
 * Loads the panel that a button of the header opens: the list of chats, the contacts, or the calendar. The component has an input `overlay`, to close its
 * panel.
 */
export const HEADER_POPUPS = new InjectionToken<Readonly<Record<'chats' | 'contacts' | 'calendar', () => Promise<Type<unknown>>>>>(
  'HEADER_POPUPS',
);
