import { Directive } from '@angular/core';

/** For the page of others in a frame: it may do all that it needs there, but not replace the app by another page. */
@Directive({
  selector: 'iframe[mvForeignPage]',
  host: {
    sandbox:
      'allow-downloads allow-forms allow-modals allow-orientation-lock allow-popups allow-popups-to-escape-sandbox allow-presentation allow-same-origin allow-scripts allow-storage-access-by-user-activation',
  },
})
export class ForeignPageDirective {}
