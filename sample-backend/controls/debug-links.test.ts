/*
 * Checks the debug links against a server of its own that has the `debug` setting, and their
 * absence on the server of the shared fixtures. Both tests draw on one list of paths, built from
 * the enum values, so a new enum value is tested without a change here. The first test closes its
 * server even when an expectation fails.
 */
import { decodeHyperlink } from '../../src/core/hyperlinks/hyperlink.api';
import { authApi } from '../../src/core/session/auth.api';
import { SampleAnonymousType, SampleDeepLinkType, SampleHyperlinkType } from '../../src/debug/links/sample-link-types';
import { expect, test } from '../fixtures';
import { startServer } from '../server';

const paths = [
  ...SampleHyperlinkType.values.map((type) => `landing/hyperlink/redirect/${type}/ben@sample.test`),
  ...SampleDeepLinkType.values.map((type) => `e2e/deep-link/redirect/${type}`),
  ...SampleAnonymousType.values.map((type) => `e2e/anonymous/redirect/${type}`),
].map((path) => `/api/v1/debug/${path}`);

test('a backend for debugging gives a link of each kind, which works', async () => {
  const { url, close } = await startServer({ settings: { debug: 'true' } });
  // The JSON content type goes out only together with a body, because Fastify answers an empty
  // body of that type with an error.
  const post = async (path: string, body?: object) => {
    const headers = { 'content-type': 'application/json' };
    return (await fetch(url + path, { method: 'POST', ...(body && { headers, body: JSON.stringify(body) }) })).json();
  };
  try {
    for (const path of paths) {
      // The redirect is not followed, so that its `location` header can be read.
      const opened = await fetch(url + path, { redirect: 'manual' });
      const { action } = decodeHyperlink(opened.headers.get('location')!.replace('/#/action/', ''));
      const { hyperlink } = await post(path);
      // GET and POST each make a link of their own, so the decoded actions are compared, not the
      // links.
      expect(decodeHyperlink(hyperlink).action, path).toEqual(action);
      if (action.actionType === 'ORG_ANON')
        expect(await post(authApi.useOrgAnonLink.url, { hyperlink }), path).toMatchObject({ success: true });
    }
    // The first value of `SampleHyperlinkType` has to give a link that resets a password, or this
    // step fails.
    const { hyperlink } = await post(paths[0]!);
    expect(await post(authApi.usePasswordReset.url, { hyperlink, password: 'another-password' })).toMatchObject({ success: true });
    // The type in this path is not among the enum's values, so the handler finds no match.
    expect((await fetch(`${url}/api/v1/debug/e2e/deep-link/redirect/SampleDeepLinkType.NONE`)).status).toBe(404);
  } finally {
    await close();
  }
});

test('no other backend gives links away', async ({ request }) => {
  // One path with an argument and one without stand for the rest. With `maxRedirects: 0`, a
  // redirect would show its own status instead of that of its target.
  for (const path of [paths[0]!, paths.at(-1)!])
    for (const method of ['GET', 'POST']) expect((await request.fetch(path, { method, maxRedirects: 0 })).status()).toBe(404);
});
