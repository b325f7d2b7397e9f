import type { StateDeclaration } from '@navigation/states/state-declaration';
import { WidgetsComponent } from './widgets/widgets.component';

export const debugStates: readonly StateDeclaration[] = [
  {
    name: 'ngx-debug',
    parent: 'ngx-plain-layout',
    url: '/ngx-debug/widgets?section',
    views: { '$default@': async () => WidgetsComponent },
  },
];
