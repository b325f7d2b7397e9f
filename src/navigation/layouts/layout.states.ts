import { AuthScope } from '@core/session/claims.api';
import type { StateDeclaration } from '../states/state-declaration';
import { FullscreenLayoutComponent } from './fullscreen-layout.component';

/** The layout states, which are the parents of all screens. */
export const layoutStates: readonly StateDeclaration[] = [
  {
    name: 'ngx-layout',
    abstract: true,
    views: { $default: () => import('./desktop-layout.component').then((m) => m.DesktopLayoutComponent) },
  },
  {
    name: 'ngx-org-layout',
    abstract: true,
    url: '/org/:orgId',
    views: { $default: () => import('./desktop-layout.component').then((m) => m.DesktopOrgLayoutComponent) },
  },
  {
    name: 'mobile-ngx-layout',
    abstract: true,
    url: '/m',
    views: { $default: () => import('./mobile-layout.component').then((m) => m.MobileLayoutComponent) },
  },
  {
    name: 'mobile-ngx-org-layout',
    abstract: true,
    url: '/m/org/:orgId',
    views: { $default: () => import('./mobile-layout.component').then((m) => m.MobileOrgLayoutComponent) },
  },
  {
    name: 'ngx-fullscreen-layout',
    abstract: true,
    views: { $default: async () => FullscreenLayoutComponent },
  },
  // For screens that bring their own frame, and need no session.
  { name: 'ngx-plain-layout', abstract: true, data: { auth: [AuthScope.NONE] } },
];
