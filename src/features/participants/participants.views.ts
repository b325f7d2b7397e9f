import type { ScreenViews } from '@navigation/screens/screen';

export const participantsViews: readonly ScreenViews[] = [];
