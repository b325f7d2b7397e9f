/*
 * Maps the chat call and test call screens to one lazily loaded entry component, on desktop and
 * phone alike.
 */
import { callScreens } from '@navigation/screens/call-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const entry = () => import('./entry/call-entry.component').then((m) => m.CallEntryComponent);

export const callsViews: readonly ScreenViews[] = [
  [callScreens.chat, { desktop: entry, phone: entry }],
  [callScreens.test, { desktop: entry, phone: entry }],
];
