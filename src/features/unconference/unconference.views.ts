import type { ScreenViews } from '@navigation/screens/screen';
import { unconferenceScreens } from '@navigation/screens/unconference-lib-route.service';

const immediate = () => import('./immediate/discussions.component').then((m) => m.DiscussionsComponent);
const schedule = () => import('./schedule/schedule.component').then((m) => m.ScheduleComponent);

export const unconferenceViews: readonly ScreenViews[] = [
  [unconferenceScreens.immediate, { desktop: immediate, phone: immediate }],
  [unconferenceScreens.schedule, { desktop: schedule, phone: schedule }],
];
