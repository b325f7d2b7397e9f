import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatIcon } from '@angular/material/icon';
import { IconRegistryService, provideIcons } from './icon-registry.service';
import { icons } from './icons';

it('fetches the file of an icon when it is first shown', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideIcons()] });
  const http = TestBed.inject(HttpTestingController);
  const fixture = TestBed.createComponent(MatIcon);
  http.verify();

  fixture.componentInstance.svgIcon = 'kiv-close';
  const request = http.expectOne(icons['kiv-close']);
  request.flush('<svg><path d="M0 0" /></svg>');
  expect((fixture.nativeElement as HTMLElement).querySelector('path')).not.toBeNull();
});

it('loads every icon, up to one that is missing', () => {
  vi.spyOn(console, 'debug').mockReturnValue();
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const http = TestBed.inject(HttpTestingController);
  const registry = TestBed.inject(IconRegistryService);
  registry.registerAllIconUrls([['kiv-a', 'a.svg'], ['kiv-b', 'b.svg'], ['kiv-c', 'c.svg']]); // prettier-ignore
  expect(registry.debugGetAllIconNames()).toEqual(['kiv-a', 'kiv-b', 'kiv-c']);

  const failed = vi.fn();
  registry.debugLoadIcons().subscribe({ error: failed });
  http.expectOne('a.svg').flush('<svg></svg>');
  http.expectOne('b.svg').flush('', { status: 404, statusText: 'Not found' });
  http.verify();
  expect(failed).toHaveBeenCalledOnce();
  expect(logged).toHaveBeenCalledWith('* icon: kiv-b not found');
});
