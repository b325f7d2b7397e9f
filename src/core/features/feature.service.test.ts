import { TestBed } from '@angular/core/testing';
import { FeatureService } from './feature.service';

describe('FeatureService', () => {
  beforeEach(() => localStorage.clear());

  const restart = () => {
    TestBed.resetTestingModule();
    return TestBed.inject(FeatureService);
  };

  it('switches all flags at once and tells it', () => {
    const features = restart();
    const enabled: number[] = [];
    features.flagChange.subscribe(({ array }) => enabled.push(array.filter(({ isEnabled }) => isEnabled).length));
    features.enableAll(true);
    expect([features.profileEdit.isEnabled, features.profileEdit.isDisabled]).toEqual([true, false]);
    features.enableAll(false);
    expect([features.profileEdit.isEnabled, features.profileEdit.isDisabled]).toEqual([false, true]);
    expect(enabled).toEqual([0, features.getAll().length, 0]);
  });

  it('keeps the flags on the device', () => {
    restart().enableAll(true);
    expect(restart().helpBox.isEnabled).toBe(true);
    restart().enableAll(false);
    expect(restart().helpBox.isEnabled).toBe(false);
  });
});
