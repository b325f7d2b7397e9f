import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { NativeReadyService } from './native-ready.service';

/** The addresses of the app's own scheme, as outside providers use them to lead back from a sign-in. */
@Injectable({ providedIn: 'root' })
export class NativeCustomUrlSchemeService {
  private readonly native = inject(NativeReadyService);

  /** Every address with which the phone shell opens the app, also the one that started it; none in a browser. */
  readonly customUrl = new Observable<string>((addresses) =>
    this.native.tell(({ customUrlScheme }) => customUrlScheme.listen((url) => addresses.next(url))),
  );

  /** Tells the shell that the last address has been dealt with. */
  markAsHandled(): void {
    this.native.tell(({ customUrlScheme }) => customUrlScheme.markAsHandled());
  }
}
