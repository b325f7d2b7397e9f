/*
 * Shows a file's extension on a coloured ground, its name or label, and its size, all inside one
 * button. The texts are derived from `preview`, so a new value there updates them together. The
 * component does not download anything: a press is only reported through `previewClick`, and the
 * parent acts on it.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { fileColor, fileExtension, fileSize } from '@core/files/file-stats';
import { LocaleService } from '@core/locale/locale.service';

/** A file as a row, to download it. */
@Component({
  selector: 'kiv-org-file-preview-icon',
  imports: [MatIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" [disabled]="disabled()" (click)="click($event)">
      <span class="extension" [style.background]="color()" [title]="extension()">{{ extension() }}</span>
      <span class="texts">
        <span class="label" [title]="label() || preview().name">{{ label() || preview().name }}</span>
        @if (label()) {
          <span class="name" [title]="preview().name">{{ preview().name }}</span>
        }
      </span>
      <span class="size">
        @if (!disabled()) {
          <mat-icon svgIcon="kiv-download" aria-label="Download" i18n-aria-label="@@media_lib.download" [aria-hidden]="false" />
        }
        {{ size() }}
      </span>
    </button>
  `,
  styleUrl: './file-preview.component.scss',
})
export class FilePreviewComponent {
  readonly preview = input.required<{ readonly name: string; /** In bytes; 0 if it is not known. */ readonly size: number }>();
  /** Shown above the name. */
  readonly label = input<string>();
  /** For a file that cannot be downloaded yet. */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly previewClick = output();

  /**
   * Read once, when the component is created. The size below therefore follows changes of the
   * file, but not a later change of the language.
   */
  private readonly language = inject(LocaleService).acceptLanguage();
  /**
   * Taken from the file name even if a label is shown: "a.pdf" with the label "Prices" still gets
   * its extension from "a.pdf".
   */
  protected readonly extension = computed(() => fileExtension(this.preview().name).toUpperCase());
  protected readonly color = computed(() => fileColor(this.preview().name));
  /**
   * A size of 0 means unknown and leaves the text empty, so a file that really has 0 bytes shows
   * no size either.
   */
  protected readonly size = computed(() => (this.preview().size ? fileSize(this.preview().size, this.language) : ''));

  /**
   * The native click ends here, so that a clickable element around the row does not react as well.
   * Parents have to listen to `previewClick`.
   */
  protected click(event: Event): void {
    event.stopPropagation();
    this.previewClick.emit();
  }
}
