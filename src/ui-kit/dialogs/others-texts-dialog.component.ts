import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import type { LabelledText, TextChoice } from '@core/forms/others-texts';
import { firstValueFrom } from 'rxjs';
import { DialogComponent } from './dialog.component';
import { DialogService } from './dialog.service';

/** Shows what a save would replace, as it was changed while the user was editing it, too. */
@Component({
  selector: 'mv-others-texts-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatButton],
  template: `
    <mv-dialog
      i18n-heading="@@forms.others_changes.title"
      heading="Replace the newer version?"
      i18n-submitLabel="@@forms.others_texts.own"
      submitLabel="Save mine"
      (submitted)="dialog.close('OWN')"
    >
      <p i18n="@@forms.others_texts.text">This was changed while you were editing it.</p>
      @for (text of texts; track $index) {
        @if (text.label) {
          <h3>{{ text.label }}</h3>
        }
        <dl>
          <dt i18n="@@forms.others_texts.newer">Saved meanwhile</dt>
          <dd class="newer" dir="auto">{{ text.theirs }}</dd>
          @if (text.own) {
            <dt i18n="@@forms.others_texts.yours">Yours</dt>
            <dd dir="auto">{{ text.own }}</dd>
          }
        </dl>
      }
      <button dialogAction matButton type="button" (click)="dialog.close('THEIRS')">
        <ng-container i18n="@@forms.others_changes.theirs">Keep the newer version</ng-container>
      </button>
    </mv-dialog>
  `,
  styles: `
    p,
    dl,
    dd {
      margin: 0;
    }

    dl + dl {
      margin-top: var(--mv-6);
    }

    h3 {
      margin: var(--mv-5) 0 0;
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    dt {
      margin: var(--mv-4) 0 var(--mv-1);
      color: var(--mv-muted);
      font: var(--mv-caption);
    }

    dd {
      padding: var(--mv-3) var(--mv-4);
      border-radius: var(--mv-r-m);
      background: var(--mv-well);
      overflow-wrap: anywhere;
      white-space: pre-line;
    }

    .newer {
      background: var(--mv-tint);
      color: var(--mv-on-tint);
    }
  `,
})
export class OthersTextsDialogComponent {
  protected readonly dialog = inject<MatDialogRef<unknown, TextChoice>>(MatDialogRef);
  protected readonly texts = inject<readonly LabelledText[]>(MAT_DIALOG_DATA);
}

@Injectable({ providedIn: 'root' })
export class OthersTextsService {
  private readonly dialogs = inject(DialogService);

  ask(texts: readonly LabelledText[]): Promise<TextChoice> {
    const dialog = this.dialogs.open<unknown, TextChoice>(OthersTextsDialogComponent, { data: texts, isModal: 'CLICKS' });
    return firstValueFrom(dialog.afterClosed(), { defaultValue: undefined });
  }
}
