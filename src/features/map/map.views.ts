import type { ScreenViews } from '@navigation/screens/screen';

export const mapViews: readonly ScreenViews[] = [];
