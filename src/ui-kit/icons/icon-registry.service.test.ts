import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatIcon } from '@angular/material/icon';
import { provideIcons } from './icon-registry.service';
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
