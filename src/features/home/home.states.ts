import { AuthScope } from '@core/session/claims.api';
import { NavLevel } from '@navigation/states/route-enums';
import { RouteState } from '@navigation/states/route-state';
import { OrgRouteState } from '@navigation/states/route-states';
import { StateDeclaration } from '@navigation/states/state-declaration';
import { OrgMenuState } from '@repositories/organization/org-menu-state';

export const startState = new RouteState('ngx-home-lib-start', { sufficientScope: [AuthScope.NONE] });

export const eventState = new OrgRouteState('ngx-home-lib-event', { navLevel: NavLevel.ROOT, orgMenuState: OrgMenuState.HOME });

export const homeStates: readonly StateDeclaration[] = [
  {
    mivora: startState,
    url: '/landing/home',
    views: { $default: () => import('./start/start.component').then((m) => m.StartComponent) },
  },
  {
    mivora: eventState,
    url: '/org/:orgId',
    views: { $default: () => import('./event/event.component').then((m) => m.EventComponent) },
  },
];
