import type { ScreenViews } from '@navigation/screens/screen';

export const contentReportViews: readonly ScreenViews[] = [];
