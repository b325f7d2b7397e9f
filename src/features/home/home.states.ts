import { AuthScope } from '@core/session/claims.api';
import {
  HYPERLINK_ACTION_STATE,
  INVALID_STATE,
  OLD_LINK_STATE,
  ONE_TIME_LOGIN_STATE,
  ROOT_STATE,
} from '@navigation/screens/home-lib-route.service';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import { RootViewComponent } from './passage/root.component';

/** The states that only redirect. They have no URL of their own: the URL that led to them is replaced by that of the next screen. */
export const homeStates: readonly StateDeclaration[] = [
  { name: 'ngx-home-lib-fullscreen', abstract: true, parent: 'ngx-fullscreen-layout', data: { auth: [AuthScope.NONE] } },
  namedState(ROOT_STATE, {
    params: {},
    views: { 'fullscreen@ngx-fullscreen-layout': async () => RootViewComponent },
  }),
  namedState(HYPERLINK_ACTION_STATE, {
    params: { hyperlink: '', locale: null },
    views: {
      'fullscreen@ngx-fullscreen-layout': () => import('./passage/hyperlink-action.component').then((m) => m.HyperlinkActionViewComponent),
    },
  }),
  namedState(OLD_LINK_STATE, {
    params: { address: '' },
    views: { 'fullscreen@ngx-fullscreen-layout': () => import('./old-links/old-link.component').then((m) => m.OldLinkViewComponent) },
  }),
  namedState(ONE_TIME_LOGIN_STATE, {
    params: { address: '' },
    views: {
      'fullscreen@ngx-fullscreen-layout': () => import('./old-links/one-time-login.component').then((m) => m.OneTimeLoginViewComponent),
    },
  }),
  namedState(INVALID_STATE, {
    params: {},
    views: { 'fullscreen@ngx-fullscreen-layout': () => import('./invalid/invalid.component').then((m) => m.InvalidViewComponent) },
  }),
];
