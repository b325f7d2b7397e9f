import { AuthScope } from '@core/session/claims.api';
import { RouteState } from '@navigation/states/route-state';
import { StateDeclaration } from '@navigation/states/state-declaration';

export const startState = new RouteState('ngx-home-lib-start', { sufficientScope: [AuthScope.NONE] });

export const homeStates: readonly StateDeclaration[] = [
  {
    mivora: startState,
    url: '/landing/home',
    views: { $default: () => import('./start/start.component').then((m) => m.StartComponent) },
  },
];
