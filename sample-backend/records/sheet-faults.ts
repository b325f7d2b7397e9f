/*
 * Keeps the messages about faulty sheets, each in five languages at once, so that whoever finds a
 * fault need not know who reads it. Fixed messages are finished texts, and the others are
 * functions that put names or cell contents into every language. What is passed in appears
 * unchanged in all five, so a column title has to come in the reader's language already. `inRows`
 * puts row numbers in front of such a message and gives a text of the same kind. `texts` takes its
 * words by position: English, German, French, Spanish, Portuguese.
 */
import { type SystemTexts, systemTexts as texts } from '../world/words';

/** What organisers read about a sheet that cannot be imported. */
export const sheetFaults = {
  unreadable: texts(
    'This file cannot be read. Save it as an Excel workbook (XLSX) or as CSV.',
    'Diese Datei kann nicht gelesen werden. Speichern Sie sie als Excel-Arbeitsmappe (XLSX) oder als CSV.',
    'Ce fichier est illisible. Enregistrez-le comme classeur Excel (XLSX) ou en CSV.',
    'No se puede leer este archivo. Guárdalo como libro de Excel (XLSX) o como CSV.',
    'Não é possível ler este ficheiro. Guarde-o como livro do Excel (XLSX) ou como CSV.',
  ),
  // Both parameters are lists joined beforehand: "Foo, Bar" and "ID, Title" give "these are no
  // columns: Foo, Bar" and "There are: ID, Title."
  noColumns: (unknown: string, columns: string) =>
    texts(
      `In the first row, these are no columns: ${unknown}. Please rename or remove them. There are: ${columns}.`,
      `In der ersten Zeile sind das keine Spalten: ${unknown}. Bitte benennen Sie sie um, oder entfernen Sie sie. Es gibt: ${columns}.`,
      `Sur la première ligne, ce ne sont pas des colonnes : ${unknown}. Renommez-les ou supprimez-les. Il existe : ${columns}.`,
      `En la primera fila, estas no son columnas: ${unknown}. Cámbiales el nombre o quítalas. Existen: ${columns}.`,
      `Na primeira linha, estas não são colunas: ${unknown}. Mude-lhes o nome ou remova-as. Existem: ${columns}.`,
    ),
  // About a title in the first row, while `twice` is about a name without saying where it stands.
  columnTwice: (column: string) =>
    texts(
      `The column “${column}” is there twice.`,
      `Die Spalte „${column}“ gibt es zweimal.`,
      `La colonne « ${column} » figure deux fois.`,
      `La columna «${column}» aparece dos veces.`,
      `A coluna «${column}» aparece duas vezes.`,
    ),
  // The words are in the plural, so `names` should join at least two sheets.
  severalSheets: (names: string) =>
    texts(
      `Several sheets of this workbook have the same columns: ${names}. Put all rows into one, and delete the others.`,
      `Mehrere Blätter dieser Arbeitsmappe haben dieselben Spalten: ${names}. Bringen Sie alle Zeilen auf ein Blatt, und löschen Sie die anderen.`,
      `Plusieurs feuilles de ce classeur ont les mêmes colonnes : ${names}. Réunissez toutes les lignes sur une seule et supprimez les autres.`,
      `Varias hojas de este libro tienen las mismas columnas: ${names}. Reúne todas las filas en una y elimina las demás.`,
      `Várias folhas deste livro têm as mesmas colunas: ${names}. Junte todas as linhas numa só e elimine as outras.`,
    ),
  noRows: texts(
    'There are no rows below the names of the columns.',
    'Unter den Namen der Spalten stehen keine Zeilen.',
    'Il n’y a aucune ligne sous les noms des colonnes.',
    'No hay filas debajo de los nombres de las columnas.',
    'Não há linhas por baixo dos nomes das colunas.',
  ),

  // Takes a finished message and returns it with its rows, so one mistake made in many rows is
  // told once. The numbers appear as given, neither sorted nor counted anew, so they have to be
  // those that the user sees in the sheet. `rows` must not be empty, or the message would start
  // with "Rows" and no number.
  inRows: (rows: readonly number[], text: SystemTexts) => {
    // At most ten numbers are shown. Rows 2 to 13 become "2, 3, 4, 5, 6, 7, 8, 9, 10, 11, …",
    // while exactly ten rows are listed in full, without the "…".
    const shown = [...rows.slice(0, 10), ...(rows.length > 10 ? ['…'] : [])].join(', ');
    // The order has to be that of the names on the left, or a message would begin in one language
    // and go on in another. One row gives "Row 7", two give "Rows 7, 9".
    const [en, de, fr, es, pt] =
      rows.length === 1 ? ['Row', 'Zeile', 'Ligne', 'Fila', 'Linha'] : ['Rows', 'Zeilen', 'Lignes', 'Filas', 'Linhas'];
    // Each language joins its own word for the row with its own version of `text`. French has a
    // space before the colon as well.
    return texts(
      `${en} ${shown}: ${text.EN_US}`,
      `${de} ${shown}: ${text.DE_DE}`,
      `${fr} ${shown} : ${text.FR_FR}`,
      `${es} ${shown}: ${text.ES_ES}`,
      `${pt} ${shown}: ${text.PT_PT}`,
    );
  },
  // The number stands after a colon, so the same words fit 1 and 12, and no language needs a
  // plural form.
  more: (count: number) =>
    texts(
      `Further mistakes: ${count}`,
      `Weitere Fehler: ${count}`,
      `Autres erreurs : ${count}`,
      `Otros errores: ${count}`,
      `Outros erros: ${count}`,
    ),

  // Spanish and Portuguese happen to share the same sentence.
  missing: (column: string) =>
    texts(`“${column}” is missing.`, `„${column}“ fehlt.`, `« ${column} » manque.`, `Falta «${column}».`, `Falta «${column}».`),
  // Says neither column nor row. `inRows` can add the rows.
  twice: (name: string) =>
    texts(
      `“${name}” is there twice.`,
      `„${name}“ steht zweimal da.`,
      `« ${name} » figure deux fois.`,
      `«${name}» aparece dos veces.`,
      `«${name}» aparece duas vezes.`,
    ),
  // For a name that fits more than one record. Choosing one of them could link the wrong one, so
  // the user is sent to the ID.
  several: (name: string) =>
    texts(
      `There are several “${name}”. Use the ID, which the exported table shows.`,
      `„${name}“ gibt es mehrmals. Nehmen Sie die ID, die in der exportierten Tabelle steht.`,
      `Il existe plusieurs « ${name} ». Utilisez l’identifiant (ID) qui figure dans le tableau exporté.`,
      `Hay varios «${name}». Usa el ID que aparece en la tabla exportada.`,
      `Há mais do que um «${name}». Use o ID que está na tabela exportada.`,
    ),
  // `known` is a joined list of the names that would do. With "Hall 1, Hall 2" the message ends in
  // "There are: Hall 1, Hall 2." If it is empty, there is nothing to choose from, and the advice
  // is to add what is missing first.
  unknown: (name: string, column: string, known: string) =>
    texts(
      `There is no “${name}” for “${column}”. ${known ? `There are: ${known}.` : 'First add what is missing, or correct the name.'}`,
      `„${name}“ gibt es für „${column}“ nicht. ${known ? `Es gibt: ${known}.` : 'Legen Sie zuerst an, was fehlt, oder ändern Sie den Namen.'}`,
      `« ${name} » n’existe pas pour « ${column} ». ${known ? `Il existe : ${known}.` : 'Ajoutez d’abord ce qui manque, ou corrigez le nom.'}`,
      `«${name}» no existe para «${column}». ${known ? `Existen: ${known}.` : 'Añade primero lo que falta o corrige el nombre.'}`,
      `«${name}» não existe para «${column}». ${known ? `Existem: ${known}.` : 'Adicione primeiro o que falta ou corrija o nome.'}`,
    ),
  // Each language asks for its own pair of words, such as WAHR or FALSCH. Whatever reads the cells
  // has to accept all of these pairs, or users would follow the advice in vain.
  noBoolean: (text: string, column: string) =>
    texts(
      `“${text}” is no answer to “${column}”. Write TRUE or FALSE.`,
      `„${text}“ passt nicht zu „${column}“. Schreiben Sie WAHR oder FALSCH.`,
      `« ${text} » ne convient pas à « ${column} ». Écrivez VRAI ou FAUX.`,
      `«${text}» no encaja en «${column}». Escribe VERDADERO o FALSO.`,
      `«${text}» não se adequa a «${column}». Escreva VERDADEIRO ou FALSO.`,
    ),
  // Suits what `readSheetTime` calls UNCLEAR, such as "4/3/2027 9:00" in a sheet where no other
  // cell tells whether the month comes first. The advised form starts with the year and has
  // hyphens, which is read in one way whatever the other cells say. In an XLSX file, cells that
  // hold real dates are turned into that form by `sheetCells`.
  noTime: (text: string, column: string) =>
    texts(
      `“${text}” is no clear time for “${column}”. Write it as in 2027-04-30 09:00, or save the sheet as XLSX.`,
      `„${text}“ ist keine eindeutige Zeit für „${column}“. Schreiben Sie sie wie in 2027-04-30 09:00, oder speichern Sie die Tabelle als XLSX.`,
      `« ${text} » n’est pas une heure claire pour « ${column} ». Écrivez-la comme 2027-04-30 09:00, ou enregistrez le tableau en XLSX.`,
      `«${text}» no es una hora clara para «${column}». Escríbela como 2027-04-30 09:00 o guarda la tabla como XLSX.`,
      `«${text}» não é uma hora clara para «${column}». Escreva-a como 2027-04-30 09:00 ou guarde a tabela como XLSX.`,
    ),
  // A time cell without a date comes out of `sheetCells` as "10:45". `readSheetTime` calls that
  // UNCLEAR too, so this case has to be told apart by looking at the text itself.
  noDay: (text: string, column: string) =>
    texts(
      `“${text}” for “${column}” has no day. Write day and time into one cell, as in 2027-04-30 09:00.`,
      `„${text}“ für „${column}“ hat keinen Tag. Schreiben Sie Tag und Zeit in eine Zelle, wie in 2027-04-30 09:00.`,
      `« ${text} » pour « ${column} » n’a pas de jour. Écrivez le jour et l’heure dans une même cellule, comme 2027-04-30 09:00.`,
      `«${text}» para «${column}» no tiene día. Escribe el día y la hora en una misma celda, como 2027-04-30 09:00.`,
      `«${text}» para «${column}» não tem dia. Escreva o dia e a hora na mesma célula, como 2027-04-30 09:00.`,
    ),
  // Suits SKIPPED from `readSheetTime`. If the clocks go from 02:00 to 03:00, a cell with 02:30
  // names a minute that no clock shows that night.
  skippedTime: (text: string, column: string) =>
    texts(
      `“${text}” for “${column}” does not exist: the clocks go forward that night, and leave this hour out.`,
      `„${text}“ für „${column}“ gibt es nicht: In dieser Nacht wird die Uhr vorgestellt, und diese Stunde fällt aus.`,
      `« ${text} » pour « ${column} » n’existe pas : cette nuit-là, on avance les horloges, et cette heure est sautée.`,
      `«${text}» para «${column}» no existe: esa noche se adelantan los relojes y esa hora se salta.`,
      `«${text}» para «${column}» não existe: nessa noite, os relógios são adiantados e essa hora é saltada.`,
    ),
  endsTooEarly: texts(
    'The end has to be after the start.',
    'Das Ende muss nach dem Beginn liegen.',
    'La fin doit être après le début.',
    'El final debe ser posterior al inicio.',
    'O fim tem de ser depois do início.',
  ),
  noCancelling: texts(
    'A sheet cancels no session. Do that in its form, and leave “Status” empty.',
    'Eine Tabelle sagt keine Session ab. Tun Sie das in ihrem Formular, und lassen Sie „Status“ leer.',
    'Un tableau n’annule aucune session. Faites-le dans son formulaire et laissez « Statut » vide.',
    'Una tabla no cancela ninguna sesión. Hazlo en su formulario y deja «Estado» vacío.',
    'Uma tabela não cancela nenhuma sessão. Faça-o no formulário dela e deixe «Estado» vazio.',
  ),
  // `text` is the content of the cell as it was read, so that the user can find it again.
  noAddress: (text: string) =>
    texts(
      `“${text}” is not an e-mail address.`,
      `„${text}“ ist keine E-Mail-Adresse.`,
      `« ${text} » n’est pas une adresse e-mail.`,
      `«${text}» no es una dirección de correo.`,
      `«${text}» não é um endereço de e-mail.`,
    ),
  // The user is asked to leave `address`, so it has to be the one that the account has now, not
  // the changed one from the sheet.
  ownAddress: (address: string) =>
    texts(
      `Only people themselves change the e-mail address of their account. Leave ${address}.`,
      `Nur die Person selbst ändert die E-Mail-Adresse ihres Kontos. Lassen Sie ${address} stehen.`,
      `Seule la personne elle-même change l’adresse e-mail de son compte. Laissez ${address}.`,
      `Solo la propia persona cambia la dirección de correo de su cuenta. Deja ${address}.`,
      `Só a própria pessoa altera o endereço de e-mail da sua conta. Deixe ${address}.`,
    ),
  // A cell can name a photo that is there already, but the message sends users to the speaker's
  // form to add a new one.
  noPhoto: (text: string) =>
    texts(
      `There is no photo “${text}”. Leave it out, and add the photo in the speaker’s form.`,
      `Das Foto „${text}“ gibt es nicht. Lassen Sie es weg, und laden Sie es im Formular der Person hoch.`,
      `La photo « ${text} » n’existe pas. Laissez la case vide et ajoutez la photo dans le formulaire de l’intervenant.`,
      `La foto «${text}» no existe. Deja la celda vacía y sube la foto en el formulario del ponente.`,
      `A foto «${text}» não existe. Deixe a célula vazia e carregue a foto no formulário do orador.`,
    ),
  // The row's own code comes first here, though the sentences name `above` first. Both are
  // strings, so the compiler would not notice if they were swapped. The order of rows matters: the
  // row with the code “A” has to stand higher than one that belongs to it.
  noCodeAbove: (code: string, above: string) =>
    texts(
      `No row above has the code “${above}”, to which “${code}” belongs.`,
      `Keine Zeile darüber hat den Code „${above}“, zu dem „${code}“ gehört.`,
      `Aucune ligne au-dessus n’a le code « ${above} », auquel « ${code} » appartient.`,
      `Ninguna fila anterior tiene el código «${above}», al que pertenece «${code}».`,
      `Nenhuma linha acima tem o código «${above}», ao qual «${code}» pertence.`,
    ),
  // Unlike with `unknown`, the tag does exist, so advice to add it would lead to a second one.
  ofOtherCatalogue: (tag: string) =>
    texts(
      `“${tag}” is a tag of another catalogue.`,
      `„${tag}“ ist ein Tag eines anderen Katalogs.`,
      `« ${tag} » est un tag d’un autre catalogue.`,
      `«${tag}» es una etiqueta de otro catálogo.`,
      `«${tag}» é uma etiqueta de outro catálogo.`,
    ),
};
