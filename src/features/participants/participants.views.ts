import { participantScreens } from '@navigation/screens/participant-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const detail = () => import('./detail/participant-detail-page.component').then((m) => m.ParticipantDetailPageComponent);
const list = {
  desktop: () => import('./list/participant-list.component').then((m) => m.ParticipantListComponent),
  phone: () => import('./list/mobile-participant-list.component').then((m) => m.MobileParticipantListComponent),
};

export const participantsViews: readonly ScreenViews[] = [
  [participantScreens.all, list],
  [participantScreens.bestMatches, list],
  [participantScreens.speakers, list],
  [participantScreens.detail, { desktop: detail, phone: detail }],
];
