import { Injectable } from '@angular/core';

/** Keeps the browser from opening a file that was dropped beside a drop zone, which would replace the page. */
@Injectable({ providedIn: 'root' })
export class FileDropGuard {
  constructor() {
    addEventListener('dragover', (event) => {
      const isTaken = event.defaultPrevented || event.target instanceof HTMLInputElement;
      if (isTaken || !event.dataTransfer?.types.includes('Files')) return;
      event.preventDefault();
      event.dataTransfer.dropEffect = 'none';
    });
  }
}
