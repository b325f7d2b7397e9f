import { KeyValueOption, MultiSelection, SingleSelection } from './selection';

const [talk, panel, workshop] = ['Talk', 'Panel', 'Workshop'].map((label) => KeyValueOption.make1(label.toUpperCase(), label)) as [
  KeyValueOption,
  KeyValueOption,
  KeyValueOption,
];
const formats = [talk, panel, workshop];
const renamed = KeyValueOption.make1('TALK', 'Lecture');

it('sorts options as people do', () => {
  const labels = ['Zebra', 'apple', 'Äpfel', 'Bread'].map((label) => KeyValueOption.make1(label, label));
  expect(labels.sort(KeyValueOption.sortComparator).map(({ label }) => label)).toEqual(['Äpfel', 'apple', 'Bread', 'Zebra']);
});

describe('MultiSelection', () => {
  const selection = new MultiSelection(formats).withKeys(['PANEL', 'TALK']);

  it('keeps the order in which options were chosen', () => {
    expect(selection.selected).toEqual([panel, talk]);
    expect(selection.toggled(workshop).toggled(panel).selected).toEqual([talk, workshop]);
    expect(selection.withoutKeys(['TALK', 'PANEL']).isEmpty()).toBe(true);
  });

  it('is the same object when nothing changes', () => {
    expect(selection.with(renamed)).toBe(selection);
    expect(selection.toggled(talk, true)).toBe(selection);
    expect(selection.toggled(workshop, false)).toBe(selection);
  });

  it('equals a selection of the same options', () => {
    expect(selection.equals(new MultiSelection(formats, [renamed, panel]))).toBe(true);
    expect(selection.equalsKeys(['PANEL'])).toBe(false);
    expect(selection.equalsKeys(['PANEL', 'PANEL'])).toBe(false);
  });

  it('refuses an unknown key', () => expect(() => selection.withKey('KEYNOTE')).toThrow('not a valid key: KEYNOTE'));
});

describe('SingleSelection', () => {
  const none = new SingleSelection(formats);
  const one = none.with(talk);

  it('holds one option, or none', () => {
    expect(one.with(panel).selectedValue()).toBe('PANEL');
    expect(one.with(renamed)).toBe(one);
    expect(one.without(panel)).toBe(one);
    expect(one.toggled(talk).selected).toBeUndefined();
    expect(one.toggled(talk, true).selected).toBeUndefined();
    expect(none.isSelected(undefined)).toBe(true);
    expect(none.equals(one)).toBe(false);
  });

  it('keeps its option when it is mandatory', () => {
    const mandatory = new SingleSelection(formats, talk, true);
    expect(mandatory.without(talk)).toBe(mandatory);
    expect(mandatory.toggled(talk)).toBe(mandatory);
    expect(mandatory.with(panel).toggled(panel).selected).toBe(panel);
  });
});
