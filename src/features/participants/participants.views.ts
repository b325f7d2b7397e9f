/*
 * Pairs the participant and profile-connect screens with loaders for their components, one for
 * desktop and one for phone. The dynamic imports run when a loader is called, so reading this
 * table loads no component code.
 */
import { participantScreens } from '@navigation/screens/participant-lib-route.service';
import { profileConnectScreens } from '@navigation/screens/profile-connect-lib-route.service';
import type { ScreenViews } from '@navigation/screens/screen';

const detail = () => import('./detail/participant-detail-page.component').then((m) => m.ParticipantDetailPageComponent);
const ownCode = () => import('./codes/own-code.component').then((m) => m.OwnCodeComponent);
const codeScan = () => import('./codes/code-scan.component').then((m) => m.CodeScanComponent);
/**
 * Three screens share this pair. It is the one case here in which desktop and phone load different
 * components.
 */
const list = {
  desktop: () => import('./list/participant-list.component').then((m) => m.ParticipantListComponent),
  phone: () => import('./list/mobile-participant-list.component').then((m) => m.MobileParticipantListComponent),
};

export const participantsViews: readonly ScreenViews[] = [
  [participantScreens.all, list],
  [participantScreens.bestMatches, list],
  [participantScreens.speakers, list],
  [participantScreens.detail, { desktop: detail, phone: detail }],
  [profileConnectScreens.present, { desktop: ownCode, phone: ownCode }],
  [profileConnectScreens.scanner, { desktop: codeScan, phone: codeScan }],
];
