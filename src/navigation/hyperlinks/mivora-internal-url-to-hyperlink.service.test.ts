/*
 * Checks how a token, a URL or a bare path becomes a link, which backend call that takes, and what
 * the user is told when it fails. The only stub besides the configuration is `post`, which all
 * tests share: it supplies the reply and records the requests.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { encodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { of } from 'rxjs';
import { MivoraInternalUrlToHyperlinkService } from './mivora-internal-url-to-hyperlink.service';

describe('MivoraInternalUrlToHyperlinkService', () => {
  // Alone, this is the short form, which the backend has to expand. The full `hyperlink` built
  // with it is decoded without a request.
  const short = 'x'.repeat(43);
  const hyperlink = encodeHyperlink({ actionType: 'LOGIN', email: 'ada@sample.test' }, short);
  const post = vi.fn();

  function links() {
    TestBed.configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: { backendServer: 'https://mivora.test', frontendServer: 'https://app.mivora.test' } },
        { provide: HttpApiCallService, useValue: { post } },
      ],
    });
    return TestBed.inject(MivoraInternalUrlToHyperlinkService);
  }
  const find = (url: string) => links().hyperlink(url);

  // The mock outlives a single test, so its calls are cleared here. A test that needs another
  // reply sets it afterwards.
  beforeEach(() => void post.mockReset().mockReturnValue(of({ success: true, hyperlink })));

  it.each([
    [hyperlink, undefined],
    [`https://mivora.test/#/action/${hyperlink}`, undefined],
    [short, '/api/v1/hyperlink/unshorten'],
    ['https://mivora.test/join/EXPO', '/join/EXPO'],
    ['https://app.mivora.test/join/EXPO', '/join/EXPO'],
    [`https://app.mivora.test/#/action/${hyperlink}`, undefined],
    ['/go/ticket/4711', '/go/ticket/4711'],
  ])('reads %s', async (url, asked) => {
    expect((await find(url)).token).toBe(hyperlink);
    // No expected address means that the text holds the full link, and then nothing at all may be
    // requested.
    expect(post.mock.calls.map(([call]) => call.url)).toEqual(asked ? [asked] : []);
  });

  it.each([
    [{ success: true, hyperlink }, hyperlink],
    [{ success: false, reason: 'UnchainHyperlinkReason.NOT_FOUND' }, undefined],
  ])('asks which link comes after one that was used: %j', async (reply, next) => {
    post.mockReturnValue(of(reply));
    // This token could not be decoded, which does not matter, as `next` only passes it on to the
    // backend.
    const used = { token: 'used', action: { actionType: 'LOGIN', email: 'ada@sample.test' } } as const;
    expect((await links().next(used))?.token).toBe(next);
    expect(post.mock.calls.map(([{ url }, request]) => [url, request])).toEqual([['/api/v1/hyperlink/unchain', { hyperlink: 'used' }]]);
  });

  // A refusal with a `reason` is about the link and reads "Link invalid.", while one without a
  // reason keeps its own message, as in the last row. The rows with ".." resolve to
  // "/api/v1/account", which must not be requested as if it were the address of a link.
  it.each<[string, string, object?]>([
    ['', 'Link invalid.'],
    [`?.e30.${short}`, 'Link invalid.'],
    [`a.e30.${short}`, 'Link invalid.'],
    ['https://other.test/join/EXPO', 'Link invalid.'],
    ['/join/../api/v1/account', 'Link invalid.'],
    ['https://mivora.test/#/join/%2e%2e/api/v1/account', 'Link invalid.'],
    ['/go/nowhere', 'Link invalid.', { reason: 'ResolveLinkReason.NOT_FOUND' }],
    ['/go/expo', 'Network connection failed', { message: 'Network connection failed' }],
  ])('says why %j opens nothing', async (url, text, failure) => {
    post.mockReturnValue(of({ success: false, ...failure }));
    await expect(find(url)).rejects.toThrow(text);
  });
});
