import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { PhotoPickerService } from './photo-picker.service';

/** What can be added to the text of a new post. Its editor takes the photos from `PhotoPickerService`. */
@Component({
  selector: 'kiv-news-lib-media-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  template: `
    <button matButton type="button" [disabled]="isPhotoDisabled()" (click)="photos.open(); chosen.emit('PHOTO')">
      <mat-icon svgIcon="kiv-photos" /><ng-container i18n="@@photo">Photo</ng-container>
    </button>
    <button matButton type="button" [disabled]="isVideoDisabled()" (click)="chosen.emit('VIDEO')">
      <mat-icon svgIcon="kiv-videocam" /><ng-container i18n="@@embedded-video">Embedded Video</ng-container>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-1);
    }
  `,
})
export class MediaButtonsComponent {
  protected readonly photos = inject(PhotoPickerService);

  readonly isPhotoDisabled = input(false, { transform: booleanAttribute });
  readonly isVideoDisabled = input(false, { transform: booleanAttribute });
  readonly chosen = output<'PHOTO' | 'VIDEO'>();
}
