import { DestroyRef, inject, Injectable } from '@angular/core';
import { plainFileName } from '@core/files/file-name';
import { ViewState } from '@core/view-model/view-state';
import type { ChatFilePick } from '@repositories/chat/chat-upload-files';
import { map, type Observable } from 'rxjs';

/** A chosen file, as the user has prepared it. */
export interface PickedFile {
  readonly file: File;
  readonly name: string;
  /** How it is shown. A picture or video that this browser cannot show is a FILE. */
  readonly kind: 'IMAGE' | 'VIDEO' | 'FILE';
  /** Works until the file is removed or the picker is closed. */
  readonly url: string;
  readonly caption: string;
  readonly isOriginal: boolean;
}

export interface ChatFilePickerView {
  readonly items: readonly PickedFile[];
  /** The one that is shown large; absent when all were removed. */
  readonly active?: PickedFile;
}

export type ChatFilePickerEvent =
  | { readonly type: 'ADD'; readonly files: readonly File[] }
  | { readonly type: 'SHOW' | 'REMOVE' | 'CANNOT_SHOW'; readonly file: File }
  | { readonly type: 'CHANGE'; readonly file: File; readonly changes: Partial<Pick<PickedFile, 'caption' | 'isOriginal'>> };

@Injectable()
export class ChatFilePickerViewModel {
  private readonly state = new ViewState<{ readonly items: readonly PickedFile[]; readonly index: number }>({ items: [], index: 0 });

  readonly view: Observable<ChatFilePickerView> = this.state.pipe(map(({ items, index }) => ({ items, active: items[index] })));

  constructor() {
    inject(DestroyRef).onDestroy(() => this.state.value.items.forEach(release));
  }

  handle(event: ChatFilePickerEvent): void {
    const { items, index } = this.state.value;
    const place = event.type === 'ADD' ? items.length : items.findIndex(({ file }) => file === event.file);
    switch (event.type) {
      case 'ADD': {
        const added = event.files.filter((file) => !items.some((it) => isSameFile(it.file, file))).map(pickedFile);
        // The first new one is shown.
        return this.state.next({ items: [...items, ...added], index: added.length ? place : index });
      }
      case 'SHOW':
        return this.state.update({ index: place });
      case 'REMOVE':
        release(items[place]!);
        return this.state.next({ items: items.filter((_, i) => i !== place), index: Math.max(index - (place <= index ? 1 : 0), 0) });
      case 'CANNOT_SHOW':
        return this.change(event.file, { kind: 'FILE' });
      case 'CHANGE':
        return this.change(event.file, event.changes);
    }
  }

  picks(): readonly ChatFilePick[] {
    return this.state.value.items.map(({ file, name, caption, isOriginal }) => ({ blob: file, filename: name, caption, isOriginal }));
  }

  private change(file: File, changes: Partial<PickedFile>): void {
    this.state.update({ items: this.state.value.items.map((it) => (it.file === file ? { ...it, ...changes } : it)) });
  }
}

/** Browsers make a new object for each pick of a file. */
function isSameFile(a: File, b: File): boolean {
  return a.name === b.name && a.size === b.size && a.type === b.type && a.lastModified === b.lastModified;
}

function pickedFile(file: File): PickedFile {
  const [type] = file.type.split('/');
  const kind = type === 'image' ? 'IMAGE' : type === 'video' ? 'VIDEO' : 'FILE';
  return { file, name: plainFileName(file.name), kind, url: URL.createObjectURL(file), caption: '', isOriginal: false };
}

function release({ url }: PickedFile): void {
  URL.revokeObjectURL(url);
}
