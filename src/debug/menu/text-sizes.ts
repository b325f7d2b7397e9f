import type { DeviceDetectService } from '@core/config/device-detect.service';

export interface TextSize {
  readonly id: string;
  readonly label: string;
  readonly scale: number;
}

export const defaultTextSize = 'default';

/** The sizes of body text that iOS offers, in pixels; 16 is the default. */
const ios: readonly TextSize[] = (
  [
    ['ios_0', 'iOS smallest', 14],
    ['ios_1', 'iOS small', 15],
    ['ios_3', 'iOS large 3', 17],
    ['ios_4', 'iOS large 4', 19],
    ['ios_5', 'iOS large 5', 21],
    ['ios_6', 'iOS large 6', 23],
    ['ios_7', 'iOS large 7', 28],
    ['ios_8', 'iOS large 8', 33],
    ['ios_9', 'iOS large 9', 40],
    ['ios_10', 'iOS large 10', 47],
    ['ios_11', 'iOS largest', 53],
  ] as const
).map(([id, label, size]) => ({ id, label, scale: size / 16 }));

const android: readonly TextSize[] = [
  { id: 'android_small', label: 'Android small', scale: 0.85 },
  { id: 'android_large', label: 'Android large', scale: 1.15 },
  { id: 'android_largest', label: 'Android largest', scale: 1.3 },
];

/** The text sizes that users of the device can choose in its settings. */
export function textSizesOf({ isIOS, isAndroid }: Pick<DeviceDetectService, 'isIOS' | 'isAndroid'>): readonly TextSize[] {
  return [{ id: defaultTextSize, label: 'Default', scale: 1 }, ...(isIOS ? ios : []), ...(isAndroid ? android : [])];
}
