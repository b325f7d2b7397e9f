import { inject, Injectable } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { ConfigService } from '../config/config.service';
import { DEPLOYMENT } from '../config/deployment';
import { frameAddress } from './safe-address';

@Injectable({ providedIn: 'root' })
export class IframeSanitizerService {
  private readonly sanitizer = inject(DomSanitizer);
  private readonly config = inject(ConfigService);
  private readonly shellFrames = [...inject(DEPLOYMENT).shellFrames, ...inject(DEPLOYMENT).customerShellFrames];

  /** The value for `<iframe [src]>`. Undefined when the URL is not a web page or the phone shell does not allow it: then show no frame. */
  sanitize(link: string): SafeResourceUrl | undefined {
    const address = frameAddress(link);
    if (!address || (this.config.isNativeShell && !this.shellFrames.some((it) => isAt(new URL(address), it)))) return undefined;
    return this.sanitizer.bypassSecurityTrustResourceUrl(address);
  }
}

/** `frame` is a host and how the path begins, as in "*.vimeo.com/". */
function isAt({ protocol, hostname, pathname }: URL, frame: string): boolean {
  const [, subdomains, host, path = ''] = /^(\*\.)?([^/]*)(.*)/.exec(frame) ?? [];
  const isHost = hostname === host || (!!subdomains && hostname.endsWith(`.${host}`));
  return protocol === 'https:' && isHost && pathname.startsWith(path);
}
