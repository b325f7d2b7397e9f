import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, UploadItem } from '../chat-view';

/** Files that are being sent. */
@Component({
  selector: 'kiv-chat-lib-upload-progress-blurb',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadProgressBlurbComponent {
  readonly item = input.required<UploadItem>();
  readonly action = output<BlurbAction>();
}
