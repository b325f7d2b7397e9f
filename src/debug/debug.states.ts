import { LoginService } from '@core/session/login.service';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import { CheckComponent } from './check/check.component';
import { WidgetsComponent } from './widgets/widgets.component';

export const debugStates: readonly StateDeclaration[] = [
  { name: 'ngx-debug', parent: 'ngx-plain-layout', abstract: true, url: '/ngx-debug' },
  namedState('ngx-debug.widgets', { url: '/widgets?section', views: { '$default@': async () => WidgetsComponent } }),
  namedState('ngx-debug.check', {
    url: '/check',
    redirectTo: (transition) => (transition.injector().get(LoginService).isDeveloper() ? undefined : 'ngx-debug.widgets'),
    views: { '$default@': async () => CheckComponent },
  }),
];
