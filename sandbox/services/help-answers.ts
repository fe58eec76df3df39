import { randomUUID } from 'node:crypto';
import type { Call, Service, Wire } from '../kernel/call';
import { Status, TextStream } from '../kernel/call';

/** The answers, by words in the question. The first match counts. */
const known: readonly [RegExp, string][] = [
  [
    /wi-?fi|internet/i,
    `You can get online on every Tavro Airways flight:

1. Turn on airplane mode, then Wi-Fi.
2. Choose the network **TavroWiFi**.
3. Open the app, or any web page, and pick your plan.

Guests with a **Qirest** bundle and Tavry Rewards® members of the highest level surf free of charge.`,
  ],
  [
    /\b(pets?|dogs?|cats?)\b/i,
    `Small dogs and cats are welcome in the cabin on flights within the United States.

- One pet for each guest, in one carrier.
- Pet and carrier weigh less than **25 lbs** together.
- The carrier stays under the seat in front of you and counts as your personal item.

Please see an agent at the ticket counter before you go through security.`,
  ],
  [
    /military|veteran/i,
    `Thank you for your service. Active-duty members of the U.S. military check up to **five bags** free of charge on any fare.

Show your military ID at the ticket counter, also for family members who travel on your orders.`,
  ],
  [
    /stroller|car seat/i,
    `Each child may bring **one stroller and one car seat**, free of charge. Check them at the ticket counter or at the gate.

On board, a car seat needs a seat of its own by the window, and a label that approves it for use in aircraft.`,
  ],
  [
    /bags?|baggage|luggage|carry-?on/i,
    `Every fare includes one personal item that fits under the seat in front of you.

| Bundle | What is included |
| --- | --- |
| Qira | 1 carry-on |
| Qirer | 1 carry-on, 1 checked bag |
| Qirest | 1 carry-on, 2 checked bags |

A checked bag weighs up to **50 lbs**. You can add bags in *My Trips* until you check in.`,
  ],
  [
    /fares?|bundles?|includ/i,
    `Every fare includes a seat, one personal item and free snacks. You choose how much more you want:

- **Qira**: a carry-on, and changes without a fee.
- **Qirer**: a checked bag and an extra-legroom seat besides.
- **Qirest**: a seat in Tavro Velmar™, two checked bags and free Wi-Fi.`,
  ],
  [
    /reservation|find my (trip|booking)|confirmation/i,
    `Open *My Trips* and log in: all trips that were booked with your account are there.

To find another one, enter the **six-character confirmation number** and the last name of a guest.`,
  ],
  [
    /change|cancel|refund/i,
    `You can change or cancel a trip in *My Trips* until one hour before departure.

Whoever cancels within **24 hours** of booking gets all the money back, if the flight is at least seven days away.`,
  ],
];

const general = `I can tell you about bags, pets, seats, Wi-Fi, fares and changes to your trip.

Could you tell me a little more about what you would like to know?`;

const refusals = {
  expired: { error: 'chat_expired', message: 'This chat has expired. Please ask again to start a new one.' },
  idle: { error: 'chat_idle', message: 'This chat was quiet for too long and has ended. Please ask again.' },
};

const frame = (data: Wire) => `data: ${JSON.stringify(data)}\n\n`;
const done = 'data: [DONE]\n\n';

/** Certain phrases in a question trigger a failure. All other questions are answered, word by word. */
function chat({ body }: Call): Wire {
  const question = String(body['message']);
  const chat_id = (body['chat_id'] as string | undefined) || randomUUID();
  if (/chat expire/i.test(question)) throw new Status(410, refusals.expired);
  if (/chat idle/i.test(question)) return new TextStream([frame(refusals.idle)]);
  const answer = known.find(([words]) => words.test(question))?.[1] ?? general;
  if (/in one piece/i.test(question)) return { message: answer, chat_id };
  const frames = answer.split(/(?<=\s)(?=\S)/).map((content) => frame({ content, chat_id }));
  const half = frames.slice(0, frames.length / 2);
  if (/break off/i.test(question)) return new TextStream(half, 'broken');
  if (/fall silent/i.test(question)) return new TextStream(half, 'silent');
  return new TextStream([...frames, done]);
}

/** Answers travellers' questions from the help centre's articles, and sends the text as it is written. */
export const helpAnswers: Service = { path: 'gateway/super-rag', rest: { 'POST chat': chat, 'POST feedback': () => ({}) } };
