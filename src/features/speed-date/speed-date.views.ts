import type { ScreenViews } from '@navigation/screens/screen';

export const speedDateViews: readonly ScreenViews[] = [];
