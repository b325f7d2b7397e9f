import type { ScreenViews } from '@navigation/screens/screen';
import { unconferenceScreens } from '@navigation/screens/unconference-lib-route.service';

const schedule = () => import('./schedule/schedule.component').then((m) => m.ScheduleComponent);

export const unconferenceViews: readonly ScreenViews[] = [[unconferenceScreens.schedule, { desktop: schedule, phone: schedule }]];
