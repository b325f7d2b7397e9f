import type { ScreenViews } from '@navigation/screens/screen';

export const unconferenceViews: readonly ScreenViews[] = [];
