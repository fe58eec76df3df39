/*
 * Checks the position arithmetic of placeBubble on plain numbers, without rendering anything. Each
 * row gives a side, the trigger's left and top and an offset; the trigger is then built 20 by 20
 * and the whole result compared.
 */
import type { TooltipSide } from './place-bubble';
import { placeBubble } from './place-bubble';

const screen = { width: 400, height: 800 };
const bubble = { width: 200, height: 50 };
const none = { left: 0, top: 0 };

// In the row with 378, centring wants 378 + (20 - 200) / 2 = 288, the screen allows at most 400 -
// 200 - 8 = 192, and the arrow makes up the 96 between them.
it.each<[string, TooltipSide, [number, number], typeof none, { left: number; top: number; arrowShift: number }]>([
  ['below, in the middle', 'bottom', [190, 300], none, { left: 100, top: 325, arrowShift: 0 }],
  ['above', 'top', [190, 300], none, { left: 100, top: 245, arrowShift: 0 }],
  ['to the right', 'right', [100, 300], none, { left: 125, top: 285, arrowShift: 0 }],
  ['to the left', 'left', [300, 300], none, { left: 95, top: 285, arrowShift: 0 }],
  ['kept off the right edge, its arrow still at the trigger', 'bottom', [378, 300], none, { left: 192, top: 325, arrowShift: 96 }],
  ['kept off the top edge, its arrow still at the trigger', 'right', [100, 0], none, { left: 125, top: 8, arrowShift: -23 }],
  ['moved with its arrow by the offsets', 'bottom', [190, 300], { left: 10, top: -4 }, { left: 110, top: 321, arrowShift: 0 }],
])('%s', (_, side, [left, top], offset, place) => {
  const trigger = { left, top, right: left + 20, bottom: top + 20, width: 20, height: 20 };
  expect(placeBubble(side, trigger, bubble, screen, offset)).toEqual(place);
});
