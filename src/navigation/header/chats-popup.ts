import { InjectionToken, type Type } from '@angular/core';

/** Loads the list of chats that the header's button opens. The component has an input `overlay`, to close its panel. */
export const CHATS_POPUP = new InjectionToken<() => Promise<Type<unknown>>>('CHATS_POPUP');
