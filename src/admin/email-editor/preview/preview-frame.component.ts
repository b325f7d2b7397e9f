import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  CSP_NONCE,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DomSanitizer } from '@angular/platform-browser';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { emailSectionPrefix } from '@repositories/email-template/email-template.api';
import { MoveButtonsComponent } from '../../table/move-buttons.component';
import { sectionName } from '../section-name';
import { finishPage, pageForFrame } from './preview-page';

/** An e-mail shows after this time even if its pictures still load. */
const PATIENCE = 700;

/** Where a section stands in the e-mail. */
interface Box {
  readonly top: number;
  readonly left: number;
  readonly width: number;
  readonly height: number;
}

/**
 * The e-mail as the backend has rendered it, at its full height, with a box over each section that selects, moves or deletes it. No script
 * runs in it.
 */
@Component({
  selector: 'kiv-email-editor-lib-preview-iframe',
  imports: [MatIcon, MatIconButton, MoveButtonsComponent],
  templateUrl: './preview-frame.component.html',
  styleUrl: './preview-frame.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreviewFrameComponent {
  readonly html = input.required<string>();
  /** The sections, in the order of the form. */
  readonly sectionIds = input.required<readonly string[]>();
  readonly selected = input<string>();
  /** Scrolls to the section that was selected last. */
  readonly followsSelection = input(true);

  readonly choose = output<string>();
  readonly move = output<{ readonly index: number; readonly to: number }>();
  readonly remove = output<number>();

  private readonly injector = inject(Injector);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly nonce = inject(CSP_NONCE) ?? '';
  private readonly server = inject(AbsoluteUrlService).uriFor('');
  private readonly newest = computed(() => ({
    // eslint-disable-next-line no-restricted-syntax -- an e-mail needs its styles, and its scripts do not run in the frame's sandbox
    content: this.sanitizer.bypassSecurityTrustHtml(pageForFrame(this.html(), this.nonce, this.server)),
  }));
  protected readonly shown = signal<ReturnType<typeof this.newest> | undefined>(undefined);
  /** The page on the screen stays until the next one has loaded, in a frame of its own: in the same frame, it would add to the history. */
  protected readonly pages = computed(() => [...new Set([this.shown() ?? this.newest(), this.newest()])]);

  protected readonly height = signal(0);
  private readonly places = signal<ReadonlyMap<string, Box>>(new Map());
  /** Sections that were just added have none yet. */
  protected readonly boxes = computed(() =>
    this.sectionIds().flatMap((id, index) => {
      const place = this.places().get(id);
      return place ? [{ id, index, place, name: sectionName(index) }] : [];
    }),
  );
  private readonly frames = viewChildren<ElementRef<HTMLIFrameElement>>('frame');
  private readonly elements = viewChildren<ElementRef<HTMLElement>>('box');
  private readonly sizes = new ResizeObserver(() => this.measure());
  private page?: Document;
  /** The section to which the page was last scrolled. */
  private followed?: string;
  private hasMoved = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.sizes.disconnect());
    afterRenderEffect(() => this.follow());
    afterRenderEffect((onCleanup) => {
      const page = this.newest();
      const frame = this.frames().at(-1)?.nativeElement;
      if (!frame || page === this.shown()) return;
      const wait = setInterval(() => this.show(page, frame), PATIENCE);
      onCleanup(() => clearInterval(wait));
    });
  }

  protected show(page: ReturnType<typeof this.newest>, { contentDocument }: HTMLIFrameElement): void {
    if (contentDocument?.URL !== 'about:srcdoc') return; // the empty page that each frame begins with
    if (contentDocument.readyState === 'loading') return; // nothing of it may be there yet
    finishPage(contentDocument);
    this.page = contentDocument;
    this.shown.set(page);
    if (this.hasMoved) this.followed = undefined; // the section has its new place only now
    this.hasMoved = false;
    this.sizes.disconnect();
    for (const element of [contentDocument.documentElement, ...sectionsOf(contentDocument)]) this.sizes.observe(element);
    this.measure();
  }

  protected deleteLabel(name: string): string {
    return $localize`:@@org_admin.email_editor_lib.editor.delete_section:Delete ${name}:name:`;
  }

  protected moveTo(index: number, to: number): void {
    this.hasMoved = true;
    this.move.emit({ index, to });
  }

  protected delete(index: number): void {
    this.remove.emit(index);
    // The button is gone; the next section gets the focus.
    const focusNext = () => this.elements()[Math.min(index, this.elements().length - 1)]?.nativeElement.querySelector('button')?.focus();
    afterNextRender({ write: focusNext }, { injector: this.injector });
  }

  private measure(): void {
    const { page } = this;
    if (!page?.defaultView) return;
    this.height.set(Math.ceil(page.documentElement.getBoundingClientRect().height));
    this.places.set(new Map(sectionsOf(page).map((section) => [section.id.slice(emailSectionPrefix.length), placeOf(section)])));
  }

  private follow(): void {
    const selected = this.selected();
    const index = this.boxes().findIndex(({ id }) => id === selected);
    if (!this.followsSelection() || this.followed === selected || index < 0) return;
    this.followed = selected;
    this.elements()[index]?.nativeElement.scrollIntoView({ block: 'nearest' });
  }
}

function sectionsOf(page: Document): HTMLElement[] {
  return [...page.querySelectorAll<HTMLElement>(`section[id^=${emailSectionPrefix}]`)];
}

/** Of what is in the section: it is narrower than the page. */
function placeOf(section: HTMLElement): Box {
  const content = section.ownerDocument.createRange();
  content.selectNodeContents(section);
  const { top, left, width, height } = content.getBoundingClientRect();
  return { top, left, width, height };
}
