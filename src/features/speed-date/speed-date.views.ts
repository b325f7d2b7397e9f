import type { ScreenViews } from '@navigation/screens/screen';
import { speedDateScreens } from '@navigation/screens/speed-date-lib-route.service';

const speedDate = () => import('./speed-date.component').then((m) => m.SpeedDateComponent);

export const speedDateViews: readonly ScreenViews[] = [[speedDateScreens.detail, { desktop: speedDate, phone: speedDate }]];
