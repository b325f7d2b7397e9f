/*
 * Gives the titles of columns and the names of states in the reader's language. English titles
 * serve as keys: `columnTitles` finds a column by its `EN_US` text, and `ColumnTitle` takes its
 * type from the same list, so changing an English title means changing the code that uses it.
 * States are found by their codes instead. Both lookups fall back to what they were given, so an
 * unknown column or state is shown as it is rather than failing.
 */
import { type SystemTexts, systemTexts as texts } from '../world/words';

/** What the columns of sheets are called. The code knows them by their English titles. */
const titles = [
  texts('ID', 'ID', 'ID', 'ID', 'ID'),
  texts('Title', 'Titel', 'Titre', 'Título', 'Título'),
  texts('Name', 'Name', 'Nom', 'Nombre', 'Nome'),
  texts('First name', 'Vorname', 'Prénom', 'Nombre', 'Nome próprio'),
  texts('Last name', 'Nachname', 'Nom', 'Apellidos', 'Apelido'),
  texts('E-mail', 'E-Mail', 'E-mail', 'Correo', 'E-mail'),
  texts('Job title', 'Position', 'Poste', 'Cargo', 'Cargo'),
  texts('Company', 'Unternehmen', 'Entreprise', 'Empresa', 'Empresa'),
  texts('Location', 'Ort', 'Lieu', 'Lugar', 'Local'),
  texts('Website', 'Website', 'Site web', 'Sitio web', 'Site'),
  texts('Biography', 'Biografie', 'Biographie', 'Biografía', 'Biografia'),
  texts('Photo', 'Foto', 'Photo', 'Foto', 'Foto'),
  texts('Language', 'Sprache', 'Langue', 'Idioma', 'Idioma'),
  texts('VIP', 'VIP', 'VIP', 'VIP', 'VIP'),
  texts('Status', 'Status', 'Statut', 'Estado', 'Estado'),
  texts('State', 'Status', 'Statut', 'Estado', 'Estado'),

  texts('Start', 'Beginn', 'Début', 'Inicio', 'Início'),
  texts('End', 'Ende', 'Fin', 'Fin', 'Fim'),
  texts('Day', 'Tag', 'Jour', 'Día', 'Dia'),
  texts('Minutes', 'Minuten', 'Minutes', 'Minutos', 'Minutos'),
  texts('Session', 'Session', 'Session', 'Sesión', 'Sessão'),
  texts('Room', 'Raum', 'Salle', 'Sala', 'Sala'),
  texts('Format', 'Format', 'Format', 'Formato', 'Formato'),
  texts('Type', 'Art', 'Type', 'Tipo', 'Tipo'),
  texts('Topics', 'Themen', 'Thèmes', 'Temas', 'Temas'),
  texts('Speakers', 'Speaker', 'Intervenants', 'Ponentes', 'Oradores'),
  texts('Published', 'Veröffentlicht', 'Publié', 'Publicado', 'Publicado'),

  texts('Exhibitor', 'Aussteller', 'Exposant', 'Expositor', 'Expositor'),
  texts('Exhibitors', 'Aussteller', 'Exposants', 'Expositores', 'Expositores'),
  texts('Exhibitor category', 'Aussteller-Kategorie', 'Catégorie d’exposant', 'Categoría de expositor', 'Categoria de expositor'),
  texts('Partner category', 'Partner-Kategorie', 'Catégorie de partenaire', 'Categoría de colaborador', 'Categoria de parceiro'),
  texts('Hall', 'Halle', 'Hall', 'Pabellón', 'Pavilhão'),
  texts('Booth', 'Stand', 'Stand', 'Stand', 'Stand'),
  texts('Visitors', 'Besuche', 'Visiteurs', 'Visitantes', 'Visitantes'),

  texts('Ticket', 'Ticket', 'Billet', 'Entrada', 'Bilhete'),
  texts('Tickets', 'Tickets', 'Billets', 'Entradas', 'Bilhetes'),
  texts('Category', 'Kategorie', 'Catégorie', 'Categoría', 'Categoria'),
  texts('Attendance', 'Teilnahme', 'Participation', 'Participación', 'Participação'),
  texts('Registered', 'Registriert', 'Inscription', 'Inscripción', 'Inscrição'),
  texts('Paid', 'Bezahlt', 'Payé', 'Pagado', 'Pago'),
  texts('Booking order ID', 'ID der Bestellung', 'ID de la commande', 'ID del pedido', 'ID da compra'),
  texts('Invoice number', 'Rechnungsnummer', 'Numéro de facture', 'Número de factura', 'Número da fatura'),
  texts('Booking date', 'Datum der Buchung', 'Date de réservation', 'Fecha de la reserva', 'Data da compra'),
  texts('Check-ins', 'Check-ins', 'Check-ins', 'Check-ins', 'Check-ins'),
  texts('First check-in', 'Erster Check-in', 'Premier check-in', 'Primer check-in', 'Primeiro check-in'),
  texts('Last check-in', 'Letzter Check-in', 'Dernier check-in', 'Último check-in', 'Último check-in'),

  texts('Meeting spot', 'Treffpunkt', 'Point de rencontre', 'Punto de encuentro', 'Ponto de encontro'),
  texts('Kept for', 'Reserviert für', 'Réservé à', 'Reservado para', 'Reservado para'),
  texts('Meeting of', 'Termin von', 'Rendez-vous de', 'Reunión de', 'Reunião de'),
  texts('Answer', 'Antwort', 'Réponse', 'Respuesta', 'Resposta'),
  texts('Catalogue', 'Katalog', 'Catalogue', 'Catálogo', 'Catálogo'),
];

/** Those of sessions have a column for each language, as in "Title DE_DE". */
export type ColumnTitle = (typeof titles)[number]['EN_US'] | `Title ${string}`;

/** By the language of the reader. */
export function columnTitles(column: string): Readonly<Record<string, string>> {
  // Splits off the language of the content: "Title DE_DE" gives "Title" and " DE_DE", with its
  // space, and "First name" gives itself and no rest. The first group has to be lazy (`.*?`),
  // since a greedy one would swallow the language too.
  const [, name = '', rest = ''] = /^(.*?)( [A-Z]{2}_[A-Z]{2})?$/.exec(column) ?? [];
  // Works from English alone. Other languages use a word for two columns, as German does with
  // "Status" for both "Status" and "State", or Spanish with "Nombre" for "Name" and "First name",
  // so a translated title does not always tell which column is meant.
  const found = titles.find(({ EN_US }) => EN_US === name);
  // The keys are the readers' languages, while the ending stays that of the content: "Title DE_DE"
  // gives "Titre DE_DE" under `FR_FR`. An unknown column gives an empty record.
  return Object.fromEntries(Object.entries(found ?? {}).map(([locale, title]) => [locale, title + rest]));
}

/**
 * `column` is the English title, with its language if it has one: "Title FR_FR" for `DE_DE`
 * becomes "Titel FR_FR". A column that is not in the list, or a locale without a translation,
 * gives `column` back unchanged.
 */
export function columnTitle(column: string, locale: string): string {
  return columnTitles(column)[locale] ?? column;
}

/**
 * One table for several kinds of records, so a code has the same words wherever it occurs.
 * Changing them for sessions, say, changes them for invitations with that code too. The keys have
 * to match the stored codes letter by letter.
 */
const states: Readonly<Record<string, SystemTexts>> = {
  NOT_SEND: texts('Not sent', 'Nicht gesendet', 'Non envoyée', 'Sin enviar', 'Por enviar'),
  ERROR: texts('Error', 'Fehler', 'Erreur', 'Error', 'Erro'),
  SUCCESS: texts('Sent', 'Gesendet', 'Envoyée', 'Enviada', 'Enviado'),
  REMINDED: texts('Reminded', 'Erinnert', 'Rappel envoyé', 'Con recordatorio', 'Com lembrete'),
  REGISTERED: texts('Registered', 'Registriert', 'Inscription faite', 'Aceptada', 'Aceite'),
  NEW: texts('In review', 'In Prüfung', 'En cours d’examen', 'En revisión', 'Em análise'),
  INVITED: texts('Approved', 'Genehmigt', 'Validée', 'Aprobada', 'Aprovada'),
  REJECTED: texts('Rejected', 'Abgelehnt', 'Refusée', 'Rechazada', 'Recusada'),
  REQUESTED: texts('To decide', 'Zu entscheiden', 'À traiter', 'Por decidir', 'Por decidir'),
  ACCEPTED: texts('Accepted', 'Angenommen', 'Acceptée', 'Aceptada', 'Aceite'),
  CANCELED: texts('Cancelled', 'Abgesagt', 'Annulée', 'Cancelada', 'Cancelada'),
  ON_PREMISE: texts('On-site', 'Vor Ort', 'Sur place', 'Presencial', 'Presencial'),
  ONLINE: texts('Online only', 'Nur online', 'En ligne uniquement', 'Solo en línea', 'Apenas online'),
  HYBRID: texts('Both', 'Beides', 'Les deux', 'Ambas', 'Ambas'),
};

/** How an invitation, a registration, a purchase or a session stands, and in which way people take part. */
export function stateName(state: string | null | undefined, locale: string): string {
  // A missing or unknown state gives no names here, which leads to the last two steps below.
  const names: Readonly<Record<string, string>> = states[state ?? ''] ?? {};
  // "NEW" is "In Prüfung" for `DE_DE`, and "In review" for a locale that the table lacks. An
  // unknown code is shown as it is, and null or undefined becomes an empty text.
  return names[locale] ?? names['EN_US'] ?? state ?? '';
}

/**
 * Pairs of code and texts in all languages, in this fixed order, for code that goes through all
 * ways of taking part. `as const` keeps the codes as exact types instead of plain strings.
 */
export const courseNames = (['ON_PREMISE', 'ONLINE', 'HYBRID'] as const).map((course) => [course, states[course]] as const);
