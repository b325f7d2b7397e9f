/*
 * Runs the icon registry and its interceptor against a mocked HTTP backend, with a real `MatIcon`
 * as the consumer. It checks when files are requested, how failures are retried, and that kept
 * files need no request.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatIcon } from '@angular/material/icon';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { iconInterceptor, IconRegistryService, provideIcons } from './icon-registry.service';
import { icons } from './icons';

const markup = '<svg><path d="M0 0" /></svg>';

function setUp() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([iconInterceptor])), provideHttpClientTesting(), provideIcons()],
  });
  const fixture = TestBed.createComponent(MatIcon);
  const isDrawn = () => !!(fixture.nativeElement as HTMLElement).querySelector('path');
  return { http: TestBed.inject(HttpTestingController), icon: fixture.componentInstance, isDrawn };
}

it('fetches the file of an icon when it is first shown, and again after an outage', () => {
  const { http, icon, isDrawn } = setUp();
  const network = TestBed.inject(NetworkConnectionStatusChangeService);
  // Registering the icons has requested nothing yet.
  http.verify();

  icon.svgIcon = 'kiv-close';
  const file = icons['kiv-close'];
  http.expectOne(file).error(new ProgressEvent('error'));
  network.force(false);
  // Going offline starts no new attempt; only the return of the connection does, without waiting
  // for the pause.
  http.expectNone(file);
  network.force(true);
  // A successful reply without `<svg` counts as a failure too, so the icon is requested once more
  // after the next outage.
  http.expectOne(file).flush('<html>Welcome to our Wi-Fi</html>');
  network.force(false);
  network.force(true);
  http.expectOne(file).flush(markup);
  expect(isDrawn()).toBe(true);
});

it('fetches no icon whose file was kept', () => {
  const { http, icon, isDrawn } = setUp();
  // Replaces the address registered at start-up with the markup itself, which has to happen before
  // the icon is first shown.
  TestBed.inject(IconRegistryService).keepFiles({ [icons['kiv-close']]: markup });
  icon.svgIcon = 'kiv-close';
  http.verify();
  expect(isDrawn()).toBe(true);
});
