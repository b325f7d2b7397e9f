/*
 * Hides a page that has a changed field and an open dialog, changes the overlays meanwhile and
 * then brings everything back. The field has to be found both while it is hidden and afterwards.
 */
import { hidePage, OVER_HIDDEN_PAGE } from './hidden-page';
import { typedFields } from './typed-text';

it('keeps what was typed out of sight, and brings it back below what has opened meanwhile', () => {
  document.title = 'Ada';
  document.body.innerHTML = `
    <main><form><p class="ng-dirty">Dear Ada</p></form></main>
    <div class="cdk-overlay-container"><b>Ada</b><i>A dialog</i><p><span class="${OVER_HIDDEN_PAGE}">Log</span></p></div>`;
  const closed = document.querySelector('b')!;
  const overlays = document.querySelector('.cdk-overlay-container')!;

  const show = hidePage('Logged out');
  overlays.append(' in');
  expect(overlays.textContent).toBe('Log in'); // the dialog may open first, after a reload
  expect(document.documentElement.innerHTML).not.toMatch(/Ada|dialog/);
  expect(typedFields()).toHaveLength(1);
  // It leaves the store while hidden, so `show` has nothing to bring back for it.
  closed.remove();

  show();
  expect(document.title).toBe('Ada');
  expect(document.querySelector('main')!.textContent).toBe('Dear Ada');
  // What was hidden is put before what stayed, so the dialog's text comes first.
  expect(overlays.textContent).toBe('A dialogLog in');
  expect(typedFields()).toHaveLength(1);
});
