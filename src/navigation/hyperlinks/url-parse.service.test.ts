import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { HYPERLINK_ACTION_STATE } from '../screens/home-lib-route.service';
import { type ParsedUrl, UrlParseService } from './url-parse.service';

describe('UrlParseService', () => {
  const link = { accountId: 'ada', linkTarget: 'EVENT_CHAT', linkId: '7' };

  it.each<[string, ParsedUrl['name'] | undefined, object?]>([
    ['/link/DE_DE/to.ke.n', HYPERLINK_ACTION_STATE, { locale: Locale.DE_DE, hyperlink: 'to.ke.n' }],
    ['/hyperlink/KLINGON/to.ke.n?from=mail', HYPERLINK_ACTION_STATE, { hyperlink: 'to.ke.n' }],
    ['/link/ada/EVENT_CHAT/7', 'link-noauth', link],
    [
      '/link/ada/EVENT_CHAT/7?locale=DE_DE&email=ada+1%40sample.test&utm=x&accountId=bea',
      'link-noauth',
      { ...link, accountId: 'bea', locale: 'DE_DE', email: 'ada+1@sample.test' },
    ],
    ['/link-auth/ada/secret/HOME/', 'link-auth', { accountId: 'ada', otp: 'secret', linkTarget: 'HOME', linkId: '' }],
    ['/ext/aditus/ticket/4711', HYPERLINK_ACTION_STATE, { hyperlink: '/ext/aditus/ticket/4711' }],
    ['/go/expo', HYPERLINK_ACTION_STATE, { hyperlink: '/go/expo' }],
    ['/hyperlink/to.ke.n', undefined],
    ['/nowhere', undefined],
  ])('reads %s', (path, name, params) => {
    expect(TestBed.inject(UrlParseService).parse(path)).toEqual(name && { name, params });
  });

  it('takes only paths', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    expect(TestBed.inject(UrlParseService).parse('link/DE_DE/to.ke.n')).toBeUndefined();
    expect(error).toHaveBeenCalled();
    error.mockRestore();
  });
});
