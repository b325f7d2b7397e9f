/*
 * Checks how the data attributes of a meta element, together with the tab's stored backend choice,
 * become the configuration and the services built on it. Each test first fills the shared element
 * through `page` and only then injects, because the configuration is read once, at the first
 * injection.
 */
import { TestBed } from '@angular/core/testing';
import { AbsoluteUrlService } from './absolute-url.service';
import { ConfigService, type FirebaseConfig } from './config.service';
import { BACKEND_CHOICE_KEY } from './read-app-config';
import { FirebaseConfigService } from './firebase-config.service';

describe('the page configuration', () => {
  const meta = document.createElement('meta');
  meta.name = 'application-name';

  // The browser turns `data-mivora-version-int` into the dataset key `mivoraVersionInt`, which is
  // the form that the reader looks up. An empty choice counts as none.
  function page(attributes: Record<string, string>, choice = ''): void {
    Object.entries(attributes).forEach(([name, value]) => meta.setAttribute(`data-mivora-${name}`, value));
    document.head.append(meta);
    sessionStorage.setItem(BACKEND_CHOICE_KEY, choice);
  }
  afterEach(() => {
    // The element stays in the head between tests, so attributes left on it would leak into the
    // next one; `name` has to survive, since the reader finds the element by it.
    meta.getAttributeNames().forEach((name) => name.startsWith('data-') && meta.removeAttribute(name));
    sessionStorage.clear();
  });

  it('reads what the page says of the build', () => {
    page({
      version: '2.30.52',
      'version-int': '1393',
      debug: 'true',
      target: 'ios',
      whitelabel: '{"agencyId":"a"}',
      'push-stream': '/push',
      'frontend-server': 'https://App.test:443/',
    });
    // The host becomes lower case, and the default port and the final slash go. A setting without
    // an attribute, like `sentryDsn`, is the empty string.
    expect(TestBed.inject(ConfigService)).toMatchObject({
      version: '2.30.52',
      versionInt: 1393,
      isDebug: true,
      target: 'ios',
      isNativeShell: true,
      whitelabel: { agencyId: 'a' },
      pushStream: '/push',
      frontendServer: 'https://app.test',
      sentryDsn: '',
    });
  });

  // The columns are the stored choice, the expected server and the Firebase project. A URL as the
  // choice always goes with the project "dev".
  it.each([
    ['', 'https://prod.test', 'prod'],
    ['prod', 'https://prod.test', 'prod'],
    ['qa', 'https://qa.test', 'qa'],
    ['https://mine.test/', 'https://mine.test', 'dev'],
  ])('follows the backend choice "%s"', (choice, server, project) => {
    const firebase = Object.fromEntries(['prod', 'qa', 'dev'].map((projectId) => [projectId, { projectId } as FirebaseConfig]));
    page(
      {
        'backend-server': 'https://prod.test/',
        'backend-prod': 'https://prod.test',
        'backend-qa': 'https://qa.test',
        'firebase-project': 'prod',
        firebase: JSON.stringify(firebase),
      },
      choice,
    );
    const { uriFor } = TestBed.inject(AbsoluteUrlService);
    expect(uriFor('/api/v1/rtc/config')).toBe(`${server}/api/v1/rtc/config`);
    expect(TestBed.inject(FirebaseConfigService).config?.projectId).toBe(project);
  });

  it('takes the page’s own origin for the backend, and no Firebase, when nothing else is said', () => {
    // An empty `firebase` is not parsed as JSON but gives undefined, which is what makes Firebase
    // unavailable.
    page({ 'backend-server': '', firebase: '' });
    expect(TestBed.inject(AbsoluteUrlService).uriFor('/api')).toBe(`${location.origin}/api`);
    expect(TestBed.inject(FirebaseConfigService).isAvailable).toBe(false);
  });

  it('refuses a Firebase project that the page does not describe', () => {
    page({ firebase: '{"prod":{}}', 'firebase-project': 'other' });
    expect(() => TestBed.inject(FirebaseConfigService)).toThrow('invalid firebaseProject');
  });
});
