import type { ScreenViews } from '@navigation/screens/screen';

export const programmeViews: readonly ScreenViews[] = [];
