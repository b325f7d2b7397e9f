import type { ScreenViews } from '@navigation/screens/screen';

export const groupsViews: readonly ScreenViews[] = [];
