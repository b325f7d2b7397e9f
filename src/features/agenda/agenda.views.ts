import type { ScreenViews } from '@navigation/screens/screen';

export const agendaViews: readonly ScreenViews[] = [];
