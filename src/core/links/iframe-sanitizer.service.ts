import { inject, Injectable } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { ConfigService } from '../config/config.service';
import { frameAddress } from './safe-address';

/**
 * The only frames that the phone shell's web view loads: by domain, with its subdomains, and how their paths begin.
 * The shell holds the same list.
 */
const shellFrames = {
  'akamaihd.net': '/',
  'amazonaws.com': '/',
  'cdn.theoplayer.com': '/',
  'flipbookpdf.net': '/',
  'flockler.com': '/',
  'heyzine.com': '/',
  'livevoice.io': '/',
  'menti.com': '/',
  'mentimeter.com': '/',
  'sli.do': '/',
  'vimeo.com': '/',
  'walls.io': '/',
  'www.google.com': '/maps/embed',
  'youtube.com': '/embed/',
};

@Injectable({ providedIn: 'root' })
export class IframeSanitizerService {
  private readonly sanitizer = inject(DomSanitizer);
  private readonly config = inject(ConfigService);

  /** What an `<iframe [src]>` takes, or nothing when the address is no web page, or one that the phone shell does not load: then show no frame. */
  sanitize(link: string): SafeResourceUrl | undefined {
    const address = frameAddress(link);
    if (!address || (this.config.isNativeShell && !isShellFrame(new URL(address)))) return undefined;
    return this.sanitizer.bypassSecurityTrustResourceUrl(address);
  }
}

function isShellFrame({ protocol, hostname, pathname }: URL): boolean {
  const isAt = ([domain, path]: [string, string]) => `.${hostname}`.endsWith(`.${domain}`) && pathname.startsWith(path);
  return protocol === 'https:' && Object.entries(shellFrames).some(isAt);
}
