/** Sets the date and number formats of a locale in `globalThis.ng.common.locales`, where Angular finds them. */
declare module '@angular/common/locales/global/*';
