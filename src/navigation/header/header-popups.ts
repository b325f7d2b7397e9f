import { InjectionToken, type Type } from '@angular/core';

/**
 * Loads the panel that a button of the header opens: the list of chats, or the contacts. The component has an input `overlay`, to close its
 * panel.
 */
export const HEADER_POPUPS = new InjectionToken<Readonly<Record<'chats' | 'contacts', () => Promise<Type<unknown>>>>>('HEADER_POPUPS');
