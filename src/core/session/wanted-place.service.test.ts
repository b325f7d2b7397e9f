import { TestBed } from '@angular/core/testing';
import { HOUR } from '../time/time-units';
import { WantedPlaceService } from './wanted-place.service';

it('gives the place once, and not to somebody who logs in much later', () => {
  const wanted = TestBed.inject(WantedPlaceService);
  wanted.remember('/org/expo/home');
  expect([wanted.take(), wanted.take()]).toEqual(['/org/expo/home', undefined]);

  wanted.remember('/org/expo/home');
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR);
  expect(wanted.take()).toBeUndefined();
});
