import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { NativeReadyService } from './native-ready.service';

/** URLs of the app's own scheme, which external providers use to return from a sign-in. */
@Injectable({ providedIn: 'root' })
export class NativeCustomUrlSchemeService {
  private readonly native = inject(NativeReadyService);

  /** Every URL with which the phone shell opens the app, also the one that started it; none in a browser. */
  readonly customUrl = new Observable<string>((addresses) =>
    this.native.tell(({ customUrlScheme }) => customUrlScheme.listen((url) => addresses.next(url))),
  );

  /** Tells the shell that the last URL has been handled. */
  markAsHandled(): void {
    this.native.tell(({ customUrlScheme }) => customUrlScheme.markAsHandled());
  }
}
