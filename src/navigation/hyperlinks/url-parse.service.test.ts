import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { UrlParseService } from './url-parse.service';

describe('UrlParseService', () => {
  it.each<[string, ReturnType<UrlParseService['parse']>]>([
    ['/link/DE_DE/to.ke.n', { locale: Locale.DE_DE, hyperlink: 'to.ke.n' }],
    ['/hyperlink/KLINGON/to.ke.n?from=mail', { hyperlink: 'to.ke.n' }],
    ['/link/ada/EVENT_CHAT/7', undefined],
    ['/link-auth/ada/secret/HOME/', undefined],
    ['/ext/aditus/ticket/4711', { hyperlink: '/ext/aditus/ticket/4711' }],
    ['/go/expo', { hyperlink: '/go/expo' }],
    ['/hyperlink/to.ke.n', undefined],
    ['/nowhere', undefined],
  ])('reads %s', (path, link) => {
    expect(TestBed.inject(UrlParseService).parse(path)).toEqual(link);
  });

  it('takes only paths', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    expect(TestBed.inject(UrlParseService).parse('link/DE_DE/to.ke.n')).toBeUndefined();
    expect(error).toHaveBeenCalled();
    error.mockRestore();
  });
});
