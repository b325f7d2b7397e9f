import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from './deployment';

@Injectable({ providedIn: 'root' })
export class ImageUrlService {
  private readonly servers = Object.entries(inject(DEPLOYMENT).resizedImages);

  /** The URL of the picture scaled to a width in pixels, or in its full size where the server does not scale it. */
  resized(url: string, width: number): string {
    const template = this.servers.find(([start]) => url.startsWith(start))?.[1] ?? '{url}';
    return template.replace('{width}', `${width}`).replace('{url}', () => url);
  }
}
