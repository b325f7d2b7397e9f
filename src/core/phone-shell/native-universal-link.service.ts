import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { NativeReadyService } from './native-ready.service';

/** The web addresses of the platform that open in the app. */
@Injectable({ providedIn: 'root' })
export class NativeUniversalLinkService {
  private readonly native = inject(NativeReadyService);

  /** Every address with which the phone shell opens the app, also the one that started it; none in a browser. */
  readonly universalLink = new Observable<string>((addresses) =>
    this.native.tell(({ universalLink }) => universalLink.listen((url) => addresses.next(url))),
  );
}
