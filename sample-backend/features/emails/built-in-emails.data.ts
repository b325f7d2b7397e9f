/*
 * Holds the standard texts of the e-mails in five languages, by kind of e-mail, and the shape of
 * the texts that an event can put in their place. The helper email builds each entry: it puts the
 * greeting of the language before the body and hands both subject and body to systemTexts. This
 * happens once, when the module loads, so the labels, the greetings and the shared subject must be
 * defined above the table. Placeholders such as {event_name} are left in the texts and have to be
 * filled in by whoever sends them.
 */
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { type SystemTexts, systemTexts } from '../../world/words';

/**
 * One finished entry of the table, with the greeting already in the body. Placeholders may stand
 * in the subject as well as in the body: {event_name} and {company} occur in both, {name} only in
 * the greeting, and {ticket} only in the body of ORG_INVITATION_WITH_TICKET. Whoever fills in the
 * texts needs a value for each of them, depending on the kind.
 */
export interface BuiltInEmail {
  /**
   * Plain text, unlike the body. Markdown signs such as the asterisks around {ticket} belong in
   * the body only, as nothing here marks a subject as Markdown.
   */
  readonly subject: SystemTexts;
  /** Markdown. */
  readonly body: SystemTexts;
  /** The button with the link. */
  readonly button?: SystemTexts;
}

/** English, German, French, Spanish and Portuguese. */
type InAll = readonly [string, string, string, string, string];

/**
 * The label for the kinds whose button leads to a form, among them PURCHASE_CREATE_VENDOR_ACCEPT,
 * which asks the exhibitor to complete a page. The entries share this one object, so new wording
 * changes all of them at once. It is only the label: where the button leads is not part of this
 * data.
 */
const openForm = systemTexts('Open the form', 'Formular öffnen', 'Ouvrir le formulaire', 'Abrir el formulario', 'Abrir o formulário');
/**
 * The label for all the kinds that start with ORG_INVITATION, whoever is invited. The body of
 * ORG_INVITATION_REMINDER speaks of "the button below" in each language, so that entry must keep
 * its button. The same goes for EDIT_VENDOR_FORM_INVITATION with the label above, since its text
 * begins with the button.
 */
const enterEvent = systemTexts('Enter the event', 'Zum Event', 'Accéder à l’événement', 'Entrar en el evento', 'Entrar no evento');
/**
 * One greeting for each language, in the order of InAll, as email picks them by position. This is
 * a plain list of strings, so the compiler does not notice a missing or a swapped one: without the
 * fifth entry, the Portuguese bodies would begin with the word "undefined". The greeting ends in a
 * comma, or in a colon in Spanish, and the body has to read on from there.
 */
const hello = ['Hello {name},', 'Guten Tag {name},', 'Bonjour {name},', 'Hola, {name}:', 'Olá, {name},'];

/**
 * Makes an entry from the texts without greeting. Both lists are in the order English, German,
 * French, Spanish, Portuguese. The tuple type catches a missing language but not two that have
 * changed places, since all are strings. A body must not bring a greeting of its own. In German
 * the sentence goes on after the comma of the greeting, so it starts in lower case, as in "schön,
 * dass", unless its first word is a noun, a name or a formal pronoun such as "Sie" or "Ihre".
 * Without a button, the field is undefined.
 */
function email(subject: InAll, body: InAll, button?: SystemTexts): BuiltInEmail {
  // The empty line makes the greeting a Markdown paragraph of its own; a single line break would
  // run it into the text. For German, i is 1, so the rejection of a booking becomes "Guten Tag
  // {name},", an empty line, and "leider ist bei {event_name} kein Stand mehr für {company} frei."
  // For the compiler, map gives a list of any length, hence the cast through unknown. It holds
  // because map returns as many texts as it gets, and body has five.
  const [en, de, fr, es, pt] = body.map((text, i) => `${hello[i]}\n\n${text}`) as unknown as InAll;
  // The subject gets no greeting and goes in as it was given. The button has been through
  // systemTexts already and is passed on untouched. It is missing in the confirmations and in the
  // rejection of a booking, which ask for nothing to be opened.
  return { subject: systemTexts(...subject), body: systemTexts(en, de, fr, es, pt), button };
}

/**
 * The subject that ORG_INVITATION and ORG_INVITATION_WITH_TICKET have in common; their bodies
 * differ in the line with the ticket. A change here reaches both. It is a bare tuple and not yet
 * SystemTexts, unlike the labels above, because email still has to spread it into systemTexts. In
 * four of the languages the name of the event follows a colon, so the sentence needs no article
 * that would have to agree with the name.
 */
const invited: InAll = [
  'You are invited to {event_name}',
  'Einladung: {event_name}',
  'Invitation : {event_name}',
  'Invitación: {event_name}',
  'Convite: {event_name}',
];

/** The texts that go out as long as an event has none of its own. */
export const builtInEmails: Readonly<Partial<Record<CustomEmail, BuiltInEmail>>> = {
  [CustomEmail.SPEAKER_FORM_INVITATION]: email(
    [
      '{event_name}: Please introduce yourself',
      '{event_name}: Bitte stellen Sie sich vor',
      '{event_name} : présentez-vous',
      '{event_name}: preséntate',
      '{event_name}: apresente-se',
    ],
    [
      'It is good to have you on stage at {event_name}. Please tell the participants who you are: a photo and a few sentences are enough.',
      'schön, dass Sie bei {event_name} auf der Bühne stehen. Bitte sagen Sie den Teilnehmenden, wer Sie sind: Ein Foto und ein paar Sätze genügen.',
      'Nous sommes heureux de vous voir sur scène à {event_name}. Dites aux participants qui vous êtes : une photo et quelques phrases suffisent.',
      'Nos alegra tenerte en el escenario de {event_name}. Cuenta a los participantes quién eres: bastan una foto y unas frases.',
      'É bom ter a sua presença no palco de {event_name}. Diga aos participantes quem é: bastam uma foto e algumas frases.',
    ],
    openForm,
  ),
  [CustomEmail.SPEAKER_FORM_REMINDER]: email(
    [
      '{event_name}: Is your profile complete?',
      '{event_name}: Ist Ihr Profil vollständig?',
      '{event_name} : votre profil est-il complet ?',
      '{event_name}: ¿está completo tu perfil?',
      '{event_name}: o seu perfil está completo?',
    ],
    [
      'Something is still missing for your session at {event_name}. The form shows what it is, and keeps what you have entered so far.',
      'für Ihre Session bei {event_name} fehlt noch etwas. Das Formular zeigt, was es ist, und behält, was Sie schon eingetragen haben.',
      'Il manque encore quelque chose pour votre session à {event_name}. Le formulaire vous dit quoi, et garde ce que vous avez déjà saisi.',
      'Aún falta algo para tu sesión en {event_name}. El formulario muestra qué es y conserva lo que ya has escrito.',
      'Ainda falta algo para a sua sessão em {event_name}. O formulário mostra o quê e mantém o que já escreveu.',
    ],
    openForm,
  ),
  [CustomEmail.LECTURE_FORM_INVITATION]: email(
    [
      '{event_name}: Please describe your session',
      '{event_name}: Bitte beschreiben Sie Ihre Session',
      '{event_name} : décrivez votre session',
      '{event_name}: describe tu sesión',
      '{event_name}: descreva a sua sessão',
    ],
    [
      'Please add a title and a description to your session, so that it finds its audience at {event_name}.',
      'bitte geben Sie Ihrer Session einen Titel und eine Beschreibung, damit sie bei {event_name} ihr Publikum findet.',
      'Donnez un titre et une description à votre session, pour qu’elle trouve son public à {event_name}.',
      'Ponle a tu sesión un título y una descripción para que encuentre su público en {event_name}.',
      'Dê um título e uma descrição à sua sessão, para que encontre o seu público em {event_name}.',
    ],
    openForm,
  ),
  [CustomEmail.ORG_INVITATION]: email(
    invited,
    [
      'You are invited to {event_name}. See who else is coming, and plan your days.',
      'wir laden Sie zu {event_name} ein. Sehen Sie, wer noch kommt, und planen Sie Ihre Tage.',
      'Nous vous invitons à {event_name}. Découvrez qui d’autre vient, et planifiez vos journées.',
      'Te invitamos a {event_name}. Mira quién más viene y planifica tus días.',
      'Tem um convite para {event_name}. Veja quem mais vem e planeie os seus dias.',
    ],
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_WITH_TICKET]: email(
    invited,
    [
      'You are invited to {event_name}. Your ticket: *{ticket}*.',
      'wir laden Sie zu {event_name} ein. Ihr Ticket: *{ticket}*.',
      'Nous vous invitons à {event_name}. Votre billet : *{ticket}*.',
      'Te invitamos a {event_name}. Tu entrada: *{ticket}*.',
      'Tem um convite para {event_name}. O seu bilhete: *{ticket}*.',
    ],
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_SPEAKER]: email(
    [
      '{event_name}: Your place on stage',
      '{event_name}: Ihr Platz auf der Bühne',
      '{event_name} : votre place sur scène',
      '{event_name}: tu lugar en el escenario',
      '{event_name}: o seu lugar no palco',
    ],
    [
      'You speak at {event_name}. There you find the time and the room of your session, and the people who will listen to you.',
      'Sie sprechen bei {event_name}. Dort finden Sie Zeit und Raum Ihrer Session und die Menschen, die Ihnen zuhören werden.',
      'Vous intervenez à {event_name}. Vous y trouverez l’heure et la salle de votre session, et les personnes qui vous écouteront.',
      'Hablas en {event_name}. Allí encontrarás la hora y la sala de tu sesión, y a las personas que te escucharán.',
      'Vai falar em {event_name}. Lá encontra a hora e a sala da sua sessão, e as pessoas que vão assistir.',
    ],
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_REMINDER]: email(
    [
      'We look forward to seeing you at {event_name}',
      'Wir freuen uns auf Sie: {event_name}',
      'Nous vous attendons : {event_name}',
      'Te esperamos: {event_name}',
      'Esperamos por si: {event_name}',
    ],
    [
      'Your invitation to {event_name} is still open. The button below lets you in.',
      'Ihre Einladung zu {event_name} ist noch offen. Mit der Schaltfläche unten kommen Sie hinein.',
      'Votre invitation à {event_name} est toujours ouverte. Le bouton ci-dessous vous y mène.',
      'Tu invitación a {event_name} sigue abierta. Con el botón de abajo puedes entrar.',
      'O seu convite para {event_name} continua em aberto. O botão abaixo abre o evento.',
    ],
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_VENDOR_ADMIN]: email(
    [
      '{event_name}: The page of {company}',
      '{event_name}: Die Seite von {company}',
      '{event_name} : la page de {company}',
      '{event_name}: la página de {company}',
      '{event_name}: a página de {company}',
    ],
    [
      'You look after the page of {company} at {event_name}. Show there what you offer.',
      'Sie betreuen die Seite von {company} bei {event_name}. Zeigen Sie dort, was Sie anbieten.',
      'Vous vous occupez de la page de {company} à {event_name}. Montrez-y ce que vous proposez.',
      'Te ocupas de la página de {company} en {event_name}. Muestra en ella lo que ofreces.',
      'É responsável pela página de {company} em {event_name}. Mostre nela o que oferece.',
    ],
    enterEvent,
  ),
  [CustomEmail.ORG_INVITATION_TEAM]: email(
    [
      '{event_name}: You are on the team of {company}',
      '{event_name}: Sie gehören zum Team von {company}',
      '{event_name} : vous faites partie de l’équipe de {company}',
      '{event_name}: estás en el equipo de {company}',
      '{event_name}: faz parte da equipa de {company}',
    ],
    [
      '{company} has named you as one of its contacts at {event_name}. Join, so that its visitors can find you on its page.',
      '{company} hat Sie als Ansprechperson bei {event_name} eingetragen. Treten Sie bei, damit Besucher Sie auf der Seite finden können.',
      '{company} a indiqué votre nom comme contact à {event_name}. Rejoignez l’événement, pour que ses visiteurs vous trouvent sur sa page.',
      '{company} te ha puesto como contacto en {event_name}. Únete para que sus visitantes te encuentren en su página.',
      '{company} indicou o seu nome como contacto em {event_name}. Adira ao evento, para que os visitantes vejam o seu perfil na página da empresa.',
    ],
    enterEvent,
  ),
  [CustomEmail.BOOKING_FORM_CONFIRMATION]: email(
    [
      '{event_name}: We have your registration',
      '{event_name}: Ihre Anmeldung ist da',
      '{event_name} : nous avons votre inscription',
      '{event_name}: hemos recibido tu inscripción',
      '{event_name}: recebemos a sua inscrição',
    ],
    [
      'Thank you for registering for {event_name}. We look at it, and write to you again within two working days.',
      'danke für Ihre Anmeldung zu {event_name}. Wir sehen sie uns an und schreiben Ihnen innerhalb von zwei Werktagen wieder.',
      'Merci de votre inscription à {event_name}. Nous l’examinons et vous réécrivons sous deux jours ouvrés.',
      'Gracias por inscribirte en {event_name}. La revisamos y te escribimos de nuevo en dos días laborables.',
      'Agradecemos a sua inscrição em {event_name}. Vamos analisá-la e voltamos a escrever-lhe dentro de dois dias úteis.',
    ],
  ),
  [CustomEmail.PROPOSAL_FORM_CONFIRMATION]: email(
    [
      '{event_name}: We have your proposal',
      '{event_name}: Ihr Vorschlag ist da',
      '{event_name} : nous avons votre proposition',
      '{event_name}: hemos recibido tu propuesta',
      '{event_name}: recebemos a sua proposta',
    ],
    [
      'Thank you for your idea for {event_name}. The programme team reads every proposal, and will tell you what becomes of yours.',
      'danke für Ihre Idee für {event_name}. Das Programmteam liest jeden Vorschlag und sagt Ihnen, was aus Ihrem wird.',
      'Merci de votre idée pour {event_name}. L’équipe du programme lit chaque proposition et vous dira ce que devient la vôtre.',
      'Gracias por tu idea para {event_name}. El equipo del programa lee todas las propuestas y te dirá qué pasa con la tuya.',
      'Agradecemos a sua ideia para {event_name}. A equipa do programa lê todas as propostas e vai dizer-lhe o que acontece à sua.',
    ],
  ),
  [CustomEmail.EDIT_VENDOR_FORM_INVITATION]: email(
    [
      '{event_name}: Please complete the page of {company}',
      '{event_name}: Bitte vervollständigen Sie die Seite von {company}',
      '{event_name} : complétez la page de {company}',
      '{event_name}: completa la página de {company}',
      '{event_name}: complete a página de {company}',
    ],
    [
      'The button opens the page of {company} at {event_name}, so that you can edit it. You need no account. The link is good for 30 days.',
      'die Schaltfläche öffnet die Seite von {company} bei {event_name}, damit Sie sie bearbeiten können. Ein Konto brauchen Sie nicht. Der Link gilt 30 Tage.',
      'Le bouton ouvre la page de {company} à {event_name}, pour que vous puissiez la modifier. Vous n’avez pas besoin de compte. Le lien est valable 30 jours.',
      'El botón abre la página de {company} en {event_name} para que puedas editarla. No necesitas ninguna cuenta. El enlace vale 30 días.',
      'O botão abre a página de {company} em {event_name}, para que a possa editar. Não precisa de conta. O link é válido durante 30 dias.',
    ],
    openForm,
  ),
  [CustomEmail.VENDOR_SPEAKER_FORM_INVITATION]: email(
    [
      '{event_name}: Who speaks for {company}?',
      '{event_name}: Wer spricht für {company}?',
      '{event_name} : qui intervient pour {company} ?',
      '{event_name}: ¿quién habla por {company}?',
      '{event_name}: quem fala por {company}?',
    ],
    [
      '{company} has a session at {event_name}. Please tell us who will be on stage.',
      '{company} hat eine Session bei {event_name}. Bitte sagen Sie uns, wer auf der Bühne stehen wird.',
      '{company} a une session à {event_name}. Dites-nous qui sera sur scène.',
      '{company} tiene una sesión en {event_name}. Dinos quién estará en el escenario.',
      '{company} tem uma sessão em {event_name}. Diga-nos quem vai estar no palco.',
    ],
    openForm,
  ),
  [CustomEmail.VENDOR_SPEAKER_FORM_CONFIRMATION]: email(
    [
      '{event_name}: We know who speaks for {company}',
      '{event_name}: Wir wissen, wer für {company} spricht',
      '{event_name} : nous savons qui intervient pour {company}',
      '{event_name}: ya sabemos quién habla por {company}',
      '{event_name}: já sabemos quem fala por {company}',
    ],
    [
      'Thank you. The speakers of {company} will be in the programme of {event_name} soon.',
      'vielen Dank. Die Speaker von {company} stehen bald im Programm von {event_name}.',
      'Merci. Les intervenants de {company} seront bientôt au programme de {event_name}.',
      'Gracias. Los ponentes de {company} estarán pronto en el programa de {event_name}.',
      'Agradecemos a resposta. Os oradores de {company} vão estar em breve no programa de {event_name}.',
    ],
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR]: email(
    [
      '{event_name}: We have your booking',
      '{event_name}: Ihre Buchung ist da',
      '{event_name} : nous avons votre réservation',
      '{event_name}: hemos recibido tu reserva',
      '{event_name}: recebemos a sua reserva',
    ],
    [
      'Thank you for booking a stand for {company} at {event_name}. We check it, and write to you again.',
      'danke, dass Sie für {company} einen Stand bei {event_name} gebucht haben. Wir prüfen die Buchung und schreiben Ihnen wieder.',
      'Merci d’avoir réservé un stand pour {company} à {event_name}. Nous vérifions la réservation et vous réécrivons.',
      'Gracias por reservar un stand para {company} en {event_name}. Comprobamos la reserva y te escribimos de nuevo.',
      'Agradecemos a reserva de um stand para {company} em {event_name}. Vamos verificar a reserva e voltamos a escrever-lhe.',
    ],
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR_ACCEPT]: email(
    [
      '{event_name}: {company} is an exhibitor',
      '{event_name}: {company} stellt aus',
      '{event_name} : {company} est exposant',
      '{event_name}: {company} es expositor',
      '{event_name}: {company} é expositor',
    ],
    [
      'Welcome to {event_name}. {company} has a page there now. Please complete it.',
      'willkommen bei {event_name}. {company} hat dort jetzt eine Seite. Bitte vervollständigen Sie sie.',
      'Bienvenue à {event_name}. {company} y a désormais une page. Complétez-la.',
      'Te damos la bienvenida a {event_name}. {company} ya tiene una página allí. Complétala.',
      'Boas-vindas a {event_name}. {company} já tem lá uma página. Complete-a.',
    ],
    openForm,
  ),
  [CustomEmail.PURCHASE_CREATE_VENDOR_REJECT]: email(
    [
      '{event_name}: Your booking',
      '{event_name}: Ihre Buchung',
      '{event_name} : votre réservation',
      '{event_name}: tu reserva',
      '{event_name}: a sua reserva',
    ],
    [
      'We are sorry: there is no stand left for {company} at {event_name}.',
      'leider ist bei {event_name} kein Stand mehr für {company} frei.',
      'Malheureusement, il n’y a plus de stand libre pour {company} à {event_name}.',
      'Lo sentimos: ya no queda ningún stand para {company} en {event_name}.',
      'Lamentamos, mas já não há nenhum stand livre para {company} em {event_name}.',
    ],
  ),
};

/** The texts that an event has in their place. An empty one counts as none. */
export interface OwnEmailTexts {
  /** The event's id and the kind of e-mail. */
  readonly id: string;
  readonly mtime: number;
  /**
   * The keys are any strings, so the compiler does not check them against the five languages
   * above. A lookup has the type string even for a key that is not there, so whoever reads a text
   * must reckon with undefined as well as with an empty one. Subject and body are separate
   * records, and one can have a text under a key for which the other has none.
   */
  readonly subject: Readonly<Record<string, string>>;
  /**
   * The helper email is not applied to these texts, so nothing in this module puts "Hello {name},"
   * before them: a greeting has to be part of the text itself. There is no field for a button
   * either, so an event can replace the subject and the body here, but not the label.
   */
  readonly body: Readonly<Record<string, string>>;
}
