import { AuthScope } from '@core/session/claims.api';
import {
  HYPERLINK_ACTION_STATE,
  INVALID_STATE,
  OLD_LINK_STATE,
  ONE_TIME_LOGIN_STATE,
  ROOT_STATE,
} from '@navigation/screens/home-lib-route.service';
import type { StateDeclaration } from '@navigation/states/state-declaration';
import { RootViewComponent } from './passage/root.component';

/** The states that only redirect. They have no URL of their own: the URL that led to them is replaced by that of the next screen. */
export const homeStates: readonly StateDeclaration[] = [
  { name: 'ngx-home-lib-fullscreen', abstract: true, parent: 'ngx-fullscreen-layout', data: { auth: [AuthScope.NONE] } },
  {
    name: ROOT_STATE,
    views: { 'fullscreen@ngx-fullscreen-layout': async () => RootViewComponent },
  },
  {
    name: HYPERLINK_ACTION_STATE,
    params: { hyperlink: '', locale: null },
    views: {
      'fullscreen@ngx-fullscreen-layout': () => import('./passage/hyperlink-action.component').then((m) => m.HyperlinkActionViewComponent),
    },
  },
  {
    name: OLD_LINK_STATE,
    params: { address: '' },
    views: { 'fullscreen@ngx-fullscreen-layout': () => import('./old-links/old-link.component').then((m) => m.OldLinkViewComponent) },
  },
  {
    name: ONE_TIME_LOGIN_STATE,
    params: { address: '' },
    views: {
      'fullscreen@ngx-fullscreen-layout': () => import('./old-links/one-time-login.component').then((m) => m.OneTimeLoginViewComponent),
    },
  },
  {
    name: INVALID_STATE,
    views: { 'fullscreen@ngx-fullscreen-layout': () => import('./invalid/invalid.component').then((m) => m.InvalidViewComponent) },
  },
];
