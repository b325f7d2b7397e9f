/*
 * Tests the list of parts inside a small host form, with its child components rendered and uploads
 * replaced by subjects that the tests finish by hand. Actions go through buttons, inputs and
 * events of child components, and results are read from the form control in the shape that is sent
 * to the backend. Because a test decides when each upload ends, it can change the files while
 * others are still under way.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { By } from '@angular/platform-browser';
import { Locale } from '@core/locale/locale.api';
import { FileType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { TempFileFacade, type TempFileUpload } from '@repositories/file/temp-file.facade';
import { fromLectureParts, partsToJson } from '@repositories/lecture-form/edited-parts';
import { lectureParts } from '@repositories/lecture-form/lecture-parts';
import { CustomFieldCollection } from '@repositories/organization/custom-field/custom-field';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { showErrors } from '@ui-kit/segmented-form/form-errors';
import { Subject } from 'rxjs';
import type { LectureFormContext } from '../lecture-fields';
import { LecturePartsComponent } from './lecture-parts.component';

const file = (fileId: string) => ({ fileId, name: fileId });
const customData = [{ customId: 'sound', value: true }];
/**
 * Gives one stored part, "talk", with a German title only, an admin deck and one file per
 * argument.
 */
const partsOf = (...files: string[]) =>
  fromLectureParts(
    lectureParts.source(
      { parts: [{ partId: 'talk', nameSource: { DE_DE: 'Eröffnung' }, adminDeck: file('notes'), files: files.map(file), customData }] },
      'expo',
    ),
  );

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LecturePartsComponent, ReactiveFormsModule],
  template: `<kiv-org-admin-lecture-lib-subform-parts [context]="context" [formControl]="control" />`,
})
class FormComponent {
  /**
   * Three files at the start, which the expected numbers of places below build on.
   */
  readonly control = new FormControl(partsOf('a', 'b', 'c'), { nonNullable: true });
  /**
   * Holds just the settings that the rendered components read, hence the cast. The field "sound"
   * is false by default but stored as true, so a lost value would show.
   */
  readonly context = {
    event: {
      orgId: 'expo',
      isLecturePartsEnabled: true,
      isLectureFilesEnabled: true,
      lectures: {},
      lectureParts: { deckMimeTypes: [], adminDeckMimeTypes: [], filesMimeTypes: [] },
      customFields: CustomFieldCollection.fromJson([{ type: 'TechCheckboxField', customId: 'sound', label: 'Sound', default: false }]),
    },
    locales: [Locale.EN_US, Locale.DE_DE],
    isDeckEnabled: true,
    isTechEnabled: true,
  } as unknown as LectureFormContext;
}

describe('LecturePartsComponent', () => {
  let uploads: Subject<TempFileUpload>[];

  beforeEach(() => {
    uploads = [];
    // Each call stores a new subject and returns it: push() gives the new length, so the first
    // upload is uploads[0]. The index thus follows the order in which uploads start.
    const save = () => uploads[uploads.push(new Subject()) - 1];
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideIcons(), { provide: TempFileFacade, useValue: { save } }],
    });
  });

  async function create() {
    const fixture = TestBed.createComponent(FormComponent);
    const { control } = fixture.componentInstance;
    const all = (selector: string) => fixture.debugElement.queryAll(By.css(selector));
    await fixture.whenStable();
    return {
      control,
      all,
      settle: () => fixture.whenStable(),
      sent: () => partsToJson(control.value).parts,
      /** The places for further files. */
      places: () => all('[aria-label="More files"] kiv-file-upload-lib-file-upload'),
      // Finds a button by its label or by its class, so "add" works as well as "Move Eröffnung
      // down". With a label of several words the second selector is still valid CSS, but looks for
      // nested elements and finds none.
      press: async (label: string) => {
        all(`button[aria-label="${label}"], button.${label}`)[0]!.nativeElement.click();
        await fixture.whenStable();
      },
      // Finishes the upload with the given index; its file gets the id "new0", "new1" and so on.
      end: async (upload: number) => {
        const kinds = { fileType: FileType.BINARY, mimeType: undefined, tempFileType: TempFileType.GENERIC };
        uploads[upload]!.next({ inProgress: false, tempFile: { ...kinds, tempFileId: `new${upload}`, name: 'x', size: 1 } });
        await fixture.whenStable();
      },
    };
  }
  const pick = { type: 'file', value: new File(['x'], 'x') } as const;

  it('has the technical requirements of each part', async () => {
    const { all, settle, sent } = await create();
    all('kiv-custom-field-lib-custom-data-collection input')[0]!.nativeElement.click();
    await settle();
    expect(sent()).toMatchObject([{ partId: 'talk', customData: [{ customId: 'sound', value: false }] }]);
  });

  it('replaces, removes and adds files, also while others are being uploaded, and keeps the rest', async () => {
    const { control, places, settle, sent, end, all } = await create();
    // Three files and one empty place for the next.
    expect(places()).toHaveLength(4);
    // Replaces "b" as upload 0; the pick in the empty fourth place becomes upload 1.
    places()[1]!.triggerEventHandler(pick.type, pick.value);
    places()[3]!.triggerEventHandler(pick.type, pick.value);
    await settle();
    // An unfinished upload keeps the form from being valid, so it cannot count as complete without
    // its file.
    expect(control.invalid).toBe(true);
    // Removes "a" while both uploads are running, which shifts the positions of the files after
    // it.
    all('[aria-label="More files"] kiv-file-upload-lib-preview-container')[0]!.triggerEventHandler('buttonClick');
    await settle();
    // The later upload ends first, so a result stored by finishing order or by old position would
    // land in the wrong place. Expected are new0 where "b" was, then "c", then new1.
    await end(1);
    await end(0);
    expect(sent()[0]).toMatchObject({
      partId: 'talk',
      adminDeck: { fileId: 'notes' },
      files: [{ tempFileId: 'new0' }, { fileId: 'c' }, { tempFileId: 'new1' }],
      customData,
    });
    expect([control.valid, places().length]).toEqual([true, 4]);
  });

  it('shows exactly the files that the form sets, and no place for more than ten', async () => {
    const { control, places, settle } = await create();
    for (const [files, expected] of [
      ['d', 2],
      ['0123456789', 10],
      ['', 1],
    ] as const) {
      // Spreading a string gives one file per character: "d" makes one file and an empty place,
      // while the ten digits fill all ten places and leave no further one.
      control.setValue(partsOf(...files));
      await settle();
      expect(places()).toHaveLength(expected);
    }
  });

  it('is invalid while a part has no title in any language, and then says so', async () => {
    const { control, all, settle, press, sent } = await create();
    expect(control.valid).toBe(true);
    await press('add');
    const errors = () => all('mat-error').length;
    // The added part has no title, so the form is invalid at once, but the message waits until
    // showErrors() asks for it.
    expect([control.valid, errors()]).toEqual([false, 0]);
    showErrors(control);
    await settle();
    expect(errors()).toBe(1);
    const title = all('kiv-i18n-lib-translated-text-input')[1]!.query(By.css('input:last-of-type')).nativeElement;
    for (const text of ['Fig', 'Figures']) {
      title.value = text;
      title.dispatchEvent(new Event('input')); // the second one comes before the first is drawn
    }
    await settle();
    // Both inputs arrive before a drawing, and the later text must win without losing the part it
    // belongs to.
    expect([control.valid, errors(), sent()[1]!.name]).toEqual([true, 0, { EN_US: 'Figures' }]);
    await press('Move Eröffnung down');
    // The new part has no partId yet, so null stands for it, now ahead of "talk".
    expect(sent().map(({ partId }) => partId)).toEqual([null, 'talk']);
    await press('Remove Figures');
    expect(sent().map(({ partId }) => partId)).toEqual(['talk']);
  });
});
