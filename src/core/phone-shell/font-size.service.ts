import { inject, Injectable } from '@angular/core';
import { startWith } from 'rxjs';
import { DeviceDetectService } from '../config/device-detect.service';
import { NativePauseResumeService } from './native-pause-resume.service';

/** iOS reports its text size setting as the size of body text. Up to 17px the app scales with it, above that more slowly. */
const scales: Readonly<Record<string, number>> = {
  '14px': 0.875,
  '15px': 0.9375,
  '16px': 1,
  '17px': 1.0625,
  '19px': 1.1,
  '21px': 1.2,
  '23px': 1.3,
  '28px': 1.4,
  '33px': 1.5,
  '40px': 1.6,
  '47px': 1.7,
  '53px': 1.8,
};

/** Follows the text size that the user has set in iOS. Elsewhere the browser does so by itself. */
@Injectable({ providedIn: 'root' })
export class FontSizeService {
  private readonly device = inject(DeviceDetectService);
  private readonly pauseResume = inject(NativePauseResumeService);

  /** To be called once, at the start. */
  watchForSettingsChange(): void {
    if (!this.device.isIOS) return;
    this.pauseResume.event.pipe(startWith('RESUME')).subscribe((event) => event === 'RESUME' && this.setScale(measureScale()));
  }

  /** 1 is the size of text that the app is designed for, in a browser's default size. */
  setScale(scale: number): void {
    document.documentElement.style.fontSize = `${scale * 15}px`;
  }
}

function measureScale(): number {
  const body = document.createElement('div');
  body.style.font = '-apple-system-body';
  document.body.append(body);
  const { fontSize } = getComputedStyle(body);
  body.remove();
  return scales[fontSize] ?? parseInt(fontSize) / 16;
}
