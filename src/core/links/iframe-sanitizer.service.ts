import { inject, Injectable } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { frameAddress } from './safe-address';

@Injectable({ providedIn: 'root' })
export class IframeSanitizerService {
  private readonly sanitizer = inject(DomSanitizer);

  /** What an `<iframe [src]>` takes, or nothing when the address is no web page: then show no frame. */
  sanitize(link: string): SafeResourceUrl | undefined {
    const address = frameAddress(link);
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  }
}
