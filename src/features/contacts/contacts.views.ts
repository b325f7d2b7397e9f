import type { ScreenViews } from '@navigation/screens/screen';

export const contactsViews: readonly ScreenViews[] = [];
