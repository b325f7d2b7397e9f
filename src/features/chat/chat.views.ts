import type { ScreenViews } from '@navigation/screens/screen';

export const chatViews: readonly ScreenViews[] = [];
