import { TestBed } from '@angular/core/testing';
import { type ChatFilePickerView, ChatFilePickerViewModel } from './chat-file-picker.view-model';

const file = (name: string, type = 'image/png', lastModified = 1) => new File([name], name, { type, lastModified });

it('keeps what was prepared while files are added and removed, and releases what is not shown any more', () => {
  const urls = new Set<string>();
  const createObjectURL = ({ name }: File) => {
    expect(urls).not.toContain(name);
    urls.add(name);
    return name;
  };
  vi.stubGlobal('URL', Object.assign(URL, { createObjectURL, revokeObjectURL: (url: string) => urls.delete(url) }));
  TestBed.configureTestingModule({ providers: [ChatFilePickerViewModel] });
  const picker = TestBed.inject(ChatFilePickerViewModel);
  let view!: ChatFilePickerView;
  picker.view.subscribe((it) => (view = it));
  const shown = () => [view.active?.file.name, ...view.items.map((it) => it.file.name)];

  const [hall, yard, plan] = [file('hall'), file('yard'), file('plan', 'application/pdf')];
  picker.handle({ type: 'ADD', files: [hall, yard] });
  picker.handle({ type: 'CHANGE', file: hall, changes: { caption: 'Hall 1', isOriginal: true } });
  picker.handle({ type: 'ADD', files: [file('hall'), plan] });
  expect(shown()).toEqual(['plan', 'hall', 'yard', 'plan']);
  expect(view.items.map(({ kind }) => kind)).toEqual(['IMAGE', 'IMAGE', 'FILE']);

  picker.handle({ type: 'REMOVE', file: plan });
  expect(shown()).toEqual(['yard', 'hall', 'yard']);
  picker.handle({ type: 'SHOW', file: hall });
  picker.handle({ type: 'REMOVE', file: yard });
  expect(shown()).toEqual(['hall', 'hall']);
  expect(picker.picks()).toEqual([{ blob: hall, filename: 'hall', caption: 'Hall 1', isOriginal: true }]);
  expect([...urls]).toEqual(['hall']);
  TestBed.resetTestingModule();
  expect([...urls]).toEqual([]);
  vi.unstubAllGlobals();
});
