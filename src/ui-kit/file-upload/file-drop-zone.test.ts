/*
 * Sends made-up drag events to a drop zone and checks, for each row, whether the overlay appears,
 * whether the browser's own reaction to the drop is stopped, and whether the files are handed on.
 * The last two can differ: a zone that takes nothing still stops the browser from opening a file.
 */
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { FileDropZoneComponent } from './file-drop-zone.component';

it.each([
  { what: 'takes files', type: 'Files', isEnabled: true, isOwnDrag: false, isTaken: true },
  { what: 'takes none while it is disabled', type: 'Files', isEnabled: false, isOwnDrag: false, isTaken: false },
  { what: 'takes nothing that was dragged from its content', type: 'Files', isEnabled: true, isOwnDrag: true, isTaken: false },
  { what: 'leaves links to the browser', type: 'text/uri-list', isEnabled: true, isOwnDrag: false, isTaken: false },
])('A drop zone $what', async ({ type: dragged, isEnabled, isOwnDrag, isTaken }) => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(FileDropZoneComponent);
  const dropped = vi.fn();
  fixture.componentInstance.fileDrop.subscribe(dropped);
  fixture.componentRef.setInput('isEnabled', isEnabled);
  await fixture.whenStable();
  const zone = fixture.nativeElement as HTMLElement;
  const file = new File(['plan'], 'plan.pdf');
  const drag = async (type: string) => {
    // Without `cancelable`, `preventDefault()` would have no effect and `defaultPrevented` would
    // stay false.
    const event = Object.assign(new Event(type, { bubbles: true, cancelable: true }), {
      dataTransfer: { files: [file], types: [dragged] },
    });
    zone.dispatchEvent(event);
    await fixture.whenStable();
    return event;
  };

  // No `dragend` follows, so the zone still counts the drag as its own at the drop.
  if (isOwnDrag) await drag('dragstart');
  await drag('dragenter');
  expect(!!zone.querySelector('.overlay')).toBe(isTaken);
  const { defaultPrevented } = await drag('drop');
  expect(defaultPrevented).toBe(dragged === 'Files'); // or the browser would open the file
  // One call, with one argument, which is an array of one file: hence three brackets.
  expect(dropped.mock.calls).toEqual(isTaken ? [[[file]]] : []);
  expect(zone.querySelector('.overlay')).toBeNull();
});
