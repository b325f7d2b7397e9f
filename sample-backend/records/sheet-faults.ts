import { type Texts, texts } from '../world/words';

/** What organisers read about a sheet that cannot be imported. */
export const sheetFaults = {
  unreadable: texts(
    'This file cannot be read. Save it as an Excel workbook (XLSX) or as CSV.',
    'Diese Datei kann nicht gelesen werden. Speichern Sie sie als Excel-Arbeitsmappe (XLSX) oder als CSV.',
  ),
  noColumns: (unknown: string, columns: string) =>
    texts(
      `The first row has to name the columns. Please remove or rename what is none: ${unknown}. There are: ${columns}.`,
      `Die erste Zeile muss die Spalten benennen. Bitte entfernen oder ändern Sie, was keine ist: ${unknown}. Es gibt: ${columns}.`,
    ),
  columnTwice: (column: string) => texts(`The column “${column}” is there twice.`, `Die Spalte „${column}“ gibt es zweimal.`),
  noRows: texts('There are no rows below the names of the columns.', 'Unter den Namen der Spalten stehen keine Zeilen.'),

  inRows: (rows: readonly number[], { EN_US, DE_DE }: Texts) => {
    const shown = [...rows.slice(0, 10), ...(rows.length > 10 ? ['…'] : [])].join(', ');
    const isOne = rows.length === 1;
    return texts(`${isOne ? 'Row' : 'Rows'} ${shown}: ${EN_US}`, `${isOne ? 'Zeile' : 'Zeilen'} ${shown}: ${DE_DE}`);
  },
  more: (count: number) => texts(`Further mistakes: ${count}`, `Weitere Fehler: ${count}`),

  missing: (column: string) => texts(`“${column}” is missing.`, `„${column}“ fehlt.`),
  twice: (name: string) => texts(`“${name}” is there twice.`, `„${name}“ steht zweimal da.`),
  several: (name: string) =>
    texts(
      `There are several “${name}”. Use the ID, which the exported table shows.`,
      `„${name}“ gibt es mehrmals. Nehmen Sie die ID, die in der exportierten Tabelle steht.`,
    ),
  unknown: (name: string, column: string, known: string) =>
    texts(
      `There is no “${name}” for “${column}”. ${known ? `There are: ${known}.` : 'First add what is missing, or correct the name.'}`,
      `„${name}“ gibt es für „${column}“ nicht. ${known ? `Es gibt: ${known}.` : 'Legen Sie zuerst an, was fehlt, oder ändern Sie den Namen.'}`,
    ),
  noBoolean: (text: string, column: string) =>
    texts(
      `“${text}” is no answer to “${column}”. Write TRUE or FALSE.`,
      `„${text}“ passt nicht zu „${column}“. Schreiben Sie WAHR oder FALSCH.`,
    ),
  noTime: (text: string, column: string) =>
    texts(
      `“${text}” is no clear time for “${column}”. Write it as in 2027-04-30 09:00, or save the sheet as XLSX.`,
      `„${text}“ ist keine eindeutige Zeit für „${column}“. Schreiben Sie sie wie in 2027-04-30 09:00, oder speichern Sie die Tabelle als XLSX.`,
    ),
  endsTooEarly: texts('The end has to be after the start.', 'Das Ende muss nach dem Beginn liegen.'),
  noAddress: (text: string) => texts(`“${text}” is not an e-mail address.`, `„${text}“ ist keine E-Mail-Adresse.`),
  ownAddress: (address: string) =>
    texts(
      `Only people themselves change the e-mail address of their account. Leave ${address}.`,
      `Nur die Person selbst ändert die E-Mail-Adresse ihres Kontos. Lassen Sie ${address} stehen.`,
    ),
  noPhoto: (text: string) =>
    texts(
      `There is no photo “${text}”. Leave it out, and add the photo in the speaker’s form.`,
      `Das Foto „${text}“ gibt es nicht. Lassen Sie es weg, und laden Sie es im Formular der Person hoch.`,
    ),
  noCodeAbove: (code: string, above: string) =>
    texts(
      `No row above has the code “${above}”, to which “${code}” belongs.`,
      `Keine Zeile darüber hat den Code „${above}“, zu dem „${code}“ gehört.`,
    ),
  ofOtherCatalogue: (tag: string) => texts(`“${tag}” is a tag of another catalogue.`, `„${tag}“ ist ein Tag eines anderen Katalogs.`),
};
