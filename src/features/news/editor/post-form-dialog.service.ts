import { ChangeDetectionStrategy, Component, inject, Injectable, viewChild } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialog, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { OrgPostId } from '@core/ids/org-ids';
import { NewsLibRouteService } from '@navigation/screens/news-lib-route.service';
import type { ScreenDialog } from '@navigation/screens/screen';
import type { RouteParams } from '@navigation/states/route-state';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { onDismissal } from '@ui-kit/dialogs/on-dismissal';
import { PostFormComponent } from './post-form.component';
import { type PostFormParams, postFormParams, postFormTexts } from './post-form-params';

/** On a desktop: a new or a changed post, over the news. */
@Component({
  selector: 'kiv-news-lib-post-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, MatDialogTitle, PostFormComponent],
  template: `
    <h2 mat-dialog-title>{{ title }}</h2>
    <kiv-news-lib-post-form [params]="params" (saved)="show($event)" />
    <mv-close-dialog-button (buttonClick)="leave()" />
  `,
})
export class PostFormDialogComponent {
  private readonly news = inject(NewsLibRouteService);
  private readonly dialog = inject(MatDialogRef);
  private readonly form = viewChild.required(PostFormComponent);
  protected readonly params = inject<PostFormParams>(MAT_DIALOG_DATA);
  protected readonly title = postFormTexts(this.params).title;

  constructor() {
    onDismissal(this.dialog, () => this.leave());
  }

  protected async leave(): Promise<void> {
    if (await this.form().mayClose()) this.dialog.close();
  }

  protected show(post: OrgPostId): void {
    this.dialog.close();
    void this.news.gotoDetail(post);
  }
}

@Injectable({ providedIn: 'root' })
export class PostFormDialogService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(params: RouteParams): void {
    this.dialogs.open(PostFormDialogComponent, {
      data: postFormParams(params),
      width: '616px',
      maxWidth: 'calc(100vw - 32px)',
      autoFocus: 'dialog', // the form focuses the field to begin with
      closeOnNavigation: false, // the form asks first if there are unsaved changes
    });
  }
}
