import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { EditPostDialogMode } from '@navigation/screens/news-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { personPhoto } from '@repositories/org-profile/person';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { map } from 'rxjs';
import { MediaButtonsComponent } from './media-buttons.component';

/** The way to a new post, for those who may write some. */
@Component({
  selector: 'kiv-news-lib-create-post-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MediaButtonsComponent, PortraitComponent],
  template: `
    <div class="text">
      <mv-portrait size="40" [photo]="photo()" />
      <button type="button" (click)="create.emit('TEXT')" i18n="@@news_lib.edit.mobile_create_new_post_button_label.write_your_post_here">
        Write your new post here...
      </button>
    </div>
    <kiv-news-lib-media-buttons (chosen)="create.emit($event)" />
  `,
  styleUrl: './composer.component.scss',
})
export class ComposerComponent {
  readonly create = output<EditPostDialogMode>();

  protected readonly photo = toSignal(inject(AccountService).account.pipe(map((account) => personPhoto(account ?? {}, true))));
}
