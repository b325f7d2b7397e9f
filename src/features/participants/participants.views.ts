import { participantScreens } from '@navigation/screens/participant-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const detail = () => import('./detail/participant-detail-page.component').then((m) => m.ParticipantDetailPageComponent);

export const participantsViews: readonly ScreenViews[] = [[participantScreens.detail, { desktop: detail, phone: detail }]];
