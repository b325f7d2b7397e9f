import { contentReportScreens } from '@navigation/screens/content-report-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const views: ScreenViews[1] = {
  dialog: () => import('./content-report-dialog.component').then((m) => m.ContentReportDialogComponent),
  phone: () => import('./content-report-page.component').then((m) => m.ContentReportPageComponent),
};

export const contentReportViews: readonly ScreenViews[] = [
  [contentReportScreens.blurb, views],
  [contentReportScreens.post, views],
  [contentReportScreens.profile, views],
];
