import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import type { OrgPostId } from '@core/ids/org-ids';
import { NewsLibRouteService } from '@navigation/screens/news-lib-route.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { PostFormComponent } from './post-form.component';
import { postFormParams, postFormTexts } from './post-form-params';

/** On a desktop: a new or a changed post, over the news. */
@Component({
  selector: 'kiv-news-lib-post-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, PostFormComponent],
  template: `
    <mv-dialog [heading]="title">
      <kiv-news-lib-post-form [params]="params" (saved)="show($event)" />
    </mv-dialog>
  `,
})
export class PostFormDialogComponent {
  private readonly news = inject(NewsLibRouteService);
  private readonly dialog = inject(MatDialogRef);
  protected readonly params = postFormParams(inject(MAT_DIALOG_DATA));
  protected readonly title = postFormTexts(this.params).title;

  protected show(post: OrgPostId): void {
    this.dialog.close();
    void this.news.gotoDetail(post);
  }
}
