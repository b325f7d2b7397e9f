import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import { ParamType } from '@uirouter/angular';
import { ShopComponent } from './page/shop.component';

/** On a phone, as in "/ngx-shop/expo;step=orderNow", so that the Back button leads to the step before. */
const step = new ParamType({
  pattern: /[^/]*/,
  raw: true,
  encode: (value: string) => value && `;step=${value}`,
  decode: (text: string) => /;step=(\w+)/.exec(text)?.[1] ?? '',
  is: (value: unknown) => typeof value === 'string',
  equals: Object.is,
});

/** The query names tickets for the basket, as in "/ngx-shop/expo?threeDays=2". */
export const ticketShopStates: readonly StateDeclaration[] = [
  namedState('ngx-shop', {
    parent: 'ngx-plain-layout',
    url: '/ngx-shop/{orgId:[^/;]+}{step}?query',
    params: { step: { type: step, value: '', dynamic: true }, query: { dynamic: true } },
    views: { '$default@': async () => ShopComponent },
  }),
];
