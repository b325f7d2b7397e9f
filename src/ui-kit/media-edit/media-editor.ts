import { afterNextRender, computed, ElementRef, inject, Injector, linkedSignal, type Signal, signal } from '@angular/core';
import { log } from '@core/log/logger';
import type { TempFile } from '@repositories/media/files';
import {
  isEditable,
  type MediaItem,
  type MediaKind,
  type MediaList,
  remaining,
  withItem,
  withMoved,
  withoutItem,
} from '@repositories/media/media-list';
import { DeletionService } from '../dialogs/deletion.service';
import { Uploads } from '../file-upload/uploads';
import type { ItemAction } from './item-menu.service';

export interface EditedItem {
  readonly item: MediaItem;
  /** Stays the same when the backend has stored a document, so that a title that is being typed is not lost. */
  readonly key: string;
}

const loss = $localize`:@@media_gallery_display_lib.delete.text:To have it here again, you would need to upload it again.`;
const videoLoss = $localize`:@@media_gallery_display_lib.delete.video:To have it here again, you would need to upload it again. Processing a video can take up to 90 minutes.`;

/** What editing a gallery and editing a list of documents have in common. Needs an injection context. */
export class MediaEditor<L extends MediaList> {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly deletions = inject(DeletionService);

  readonly uploads = new Uploads();
  /** The host's list, with the changes that it has been told of and has not handed back yet. */
  readonly list = linkedSignal(() => this.saved());
  readonly items = computed(() => editedItems(this.list()));
  /** The host has not handed back the last change yet. */
  readonly isSaving = computed(() => this.list() !== this.saved());
  /** The list as it will be when the uploads have ended, also those that wait to be tried again. */
  private readonly future = computed(() =>
    [...this.uploads.running(), ...this.uploads.errors().filter(({ retry }) => retry)].reduce(
      (list, { file }) => this.withUpload(list, file),
      this.list(),
    ),
  );

  /** Of the files that were picked last. */
  private readonly surplus = signal<readonly File[]>([]);
  /** Says which files did not fit in, until there is room for one of them. */
  readonly surplusText = computed(() => {
    const [first, ...others] = this.surplus();
    if (!first || [first, ...others].some(({ type }) => this.hasRoom(type))) return undefined;
    return others.length
      ? $localize`:@@media_gallery_display_lib.no_room_for_several:There is no room for ${others.length + 1}:count: of these files. Delete others first.`
      : `${first.name}: ${$localize`:@@media_gallery_display_lib.no_room:There is no room for this file. Delete another one first.`}`;
  });

  constructor(
    private readonly saved: Signal<L>,
    private readonly changed: (list: L) => void,
    private readonly kindOf: (mimeString: string) => MediaKind,
  ) {}

  /** Whether a file of this MIME type can still be added. */
  hasRoom(mimeString: string): boolean {
    return remaining(this.future(), this.kindOf(mimeString)) > 0;
  }

  /** Adds the files that fit in, all at once when they are stored. */
  upload(files: readonly File[], toItem: (file: TempFile) => MediaItem | undefined): void {
    const fitting: File[] = [];
    let future = this.future();
    for (const file of files) {
      if (!remaining(future, this.kindOf(file.type))) continue;
      fitting.push(file);
      future = this.withUpload(future, file);
    }
    this.uploads.start(fitting, (...stored) => {
      let list = this.list();
      for (const file of stored) {
        const item = toItem(file);
        if (item) list = withItem(list, item);
        else {
          log.error('invalid file type:', file.fileType);
          this.uploads.fail(file, $localize`:@@file_lib.type_validation.title:Unsupported file type`);
        }
      }
      if (list !== this.list()) this.change(list);
    });
    this.surplus.set(files.filter((it) => !fitting.includes(it)));
  }

  async edit({ item, key }: EditedItem, action: Exclude<ItemAction, 'VIEW' | 'DOWNLOAD'>): Promise<void> {
    if (action !== 'DELETE') return this.change(withMoved(this.list(), item, action));
    const mayDelete = await this.deletions.ask({
      title: $localize`:@@media_gallery_display_lib.delete.title:Delete this file?`,
      text: item.kind === 'VIDEO' ? videoLoss : loss,
    });
    const index = this.items().findIndex((it) => it.key === key);
    if (!mayDelete || index < 0) return;
    this.change(withoutItem(this.list(), this.items()[index]!.item));
    afterNextRender(() => this.focus(index), { injector: this.injector });
  }

  change(list: L): void {
    this.list.set(list);
    this.changed(list);
  }

  /** The item at this place, or what comes after the last one. */
  private focus(index: number): void {
    const buttons = [...this.host.querySelectorAll<HTMLElement>('[aria-haspopup=menu], [type=file]')];
    (buttons[index] ?? buttons.at(-1))?.focus();
  }

  private withUpload(list: L, { type = '' }: Partial<Pick<File, 'type'>>): L {
    return withItem(list, { kind: this.kindOf(type), state: 'UPLOADING' });
  }
}

function editedItems({ items }: MediaList): readonly EditedItem[] {
  const counts = new Map<string, number>();
  return items.filter(isEditable).map((item) => {
    const { file, fileId, url, embedId } = item;
    const name = file ? `${file.name} ${file.size}` : `${item.kind} ${fileId ?? embedId ?? url}`;
    const count = counts.get(name) ?? 0;
    counts.set(name, count + 1);
    return { item, key: `${name} ${count}` };
  });
}
