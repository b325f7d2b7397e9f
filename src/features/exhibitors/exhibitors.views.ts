import type { ScreenViews } from '@navigation/screens/screen';

export const exhibitorsViews: readonly ScreenViews[] = [];
