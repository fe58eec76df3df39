import { readFileSync } from 'node:fs';
import type { Call, Service } from '../kernel/call';
import { Page, Status } from '../kernel/call';

const list = (...lines: string[]) => `<ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>`;

/** The articles that the app shows, by the ids in the app's settings. */
const articles: Record<string, string> = {
  'baggage-rules': `<p>Every fare includes one personal item. Carry-ons and checked bags come with your bundle, or are added in My Trips.</p>${list(
    'A carry-on measures at most 24" x 14" x 10" and weighs up to 35 lbs.',
    'A checked bag weighs up to 50 lbs.',
  )}`,
  'pets-in-cabin': `<h3>Who may come along</h3><p>Small dogs and cats travel in the cabin on flights within the United States. Each guest may bring one pet, in one carrier.</p>
<h3>The carrier</h3>${list(
    'Pet and carrier weigh less than 25 lbs together.',
    'A soft-sided carrier measures at most 17" x 8" x 13".',
    'The pet can stand up and turn around in it, and stays in it under the seat in front of you for the whole flight.',
  )}
<h3>At the airport</h3><p>Please see an agent at the ticket counter before security. Your carrier counts as your personal item.</p>
<h3>Changes and refunds</h3><p>The fee is charged for each flight. When you take your pet off the booking, it comes back by the rules of your fare.</p>`,
  'service-animals': `<p>Trained service dogs fly free of charge, at the feet of the guest whom they help.</p>${list(
    'Bring the transportation form, signed within the last year.',
    'The dog is harnessed or leashed at the airport and on board.',
  )}`,
  'portable-oxygen': `<p>You may use your own portable oxygen concentrator on board when its label shows that it is approved for flights.</p>${list(
    'Bring batteries for one and a half times the flight.',
    'Spare batteries travel in the cabin, each protected against short circuits.',
  )}`,
  'child-gear': '<p>One car seat and one stroller for each child are checked free of charge, at the ticket counter or at the gate.</p>',
  'medical-needs': '<p>Tell us what you need, and a specialist gets in touch with you before your flight.</p>',
  'airport-assistance':
    '<p>Someone meets you at the ticket counter and goes with you to your gate, and from there to the baggage claim.</p>',
  'wheelchair-to-seat': '<p>We bring you to your seat in an aisle chair. Please be at the airport two hours before departure.</p>',
  'wheelchair-to-gate': '<p>A wheelchair with an attendant waits for you at the ticket counter, and again when you land.</p>',
  'own-wheelchair': '<p>Your own manual wheelchair flies free of charge. The first to ask can stow a folding one on board.</p>',
  'dry-cell-battery': '<p>Wheelchairs with dry-cell batteries fly free of charge. The battery stays on the chair when it is protected.</p>',
  'wet-cell-battery':
    '<p>Wheelchairs with wet-cell batteries fly free of charge. The battery is taken off and packed in a box, so please come two hours early.</p>',
};

function answer({ params }: Call) {
  const bodyHtml = articles[params['id']!];
  if (!bodyHtml) throw new Status(404, { error: 'There is no such answer.' });
  return { id: params['id'], bodyHtml };
}

const script = () => {
  const text = readFileSync(new URL('../partners/help-centre.js', import.meta.url), 'utf8');
  return new Page(`(() => {\n${text}\n})();`, 'text/javascript');
};

/** The script that adds the help centre to a page of the app. */
export const helpCentreScript: Service = { path: 'chat/cdn', rest: { 'GET help-center/hcl.js': script } };

/** The help centre, which explains the airline's rules to travellers. */
export const helpCentre: Service = { path: 'chat/api', rest: { 'GET api/v1/orgs/:organisation/answers/:id': answer } };
