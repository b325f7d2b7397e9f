import type { ScreenViews } from '@navigation/screens/screen';

export const boothMeetingsViews: readonly ScreenViews[] = [];
