/*
 * Checks that one call switches the flags together, tells subscribers and outlasts the service
 * instance.
 */
import { TestBed } from '@angular/core/testing';
import { FeatureService } from './feature.service';

describe('FeatureService', () => {
  beforeEach(() => localStorage.clear());

  const restart = () => {
    // A new injector builds a new service, which reads the stored flags again. Without the reset,
    // `inject` would return the same instance.
    TestBed.resetTestingModule();
    return TestBed.inject(FeatureService);
  };

  it('switches all flags at once and tells it', () => {
    const features = restart();
    const changes: boolean[] = [];
    features.flagChange.subscribe(({ array }) => changes.push(array.every(({ isEnabled }) => isEnabled)));
    features.enableAll(true);
    expect(features.profileEdit.isEnabled).toBe(true);
    features.enableAll(false);
    expect(features.profileEdit.isEnabled).toBe(false);
    // The first false arrives on subscription, before any switch.
    expect(changes).toEqual([false, true, false]);
  });

  it('keeps the flags on the device', () => {
    restart().enableAll(true);
    expect(restart().helpBox.isEnabled).toBe(true);
    restart().enableAll(false);
    expect(restart().helpBox.isEnabled).toBe(false);
  });
});
