import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { NativeReadyService } from './native-ready.service';

/** The platform's web URLs that open in the app. */
@Injectable({ providedIn: 'root' })
export class NativeUniversalLinkService {
  private readonly native = inject(NativeReadyService);

  /** Every URL with which the phone shell opens the app, also the one that started it; none in a browser. */
  readonly universalLink = new Observable<string>((addresses) =>
    this.native.tell(({ universalLink }) => universalLink.listen((url) => addresses.next(url))),
  );
}
