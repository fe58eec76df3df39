export type TooltipSide = 'bottom' | 'top' | 'left' | 'right';

interface Size {
  width: number;
  height: number;
}

/** What a bubble keeps free at each edge of the screen. */
const MARGIN = 8;
/** The gap between trigger and bubble, which the arrow fills. */
const GAP = 5;

/** Where a bubble stands beside its trigger, and how far its arrow moves from the middle so that it still points there. */
export function placeBubble(
  side: TooltipSide,
  trigger: Size & { left: number; top: number; right: number; bottom: number },
  bubble: Size,
  screen: Size,
  offset: { left: number; top: number },
) {
  const wantedLeft = {
    left: trigger.left - bubble.width - GAP,
    right: trigger.right + GAP,
    top: trigger.left + (trigger.width - bubble.width) / 2,
    bottom: trigger.left + (trigger.width - bubble.width) / 2,
  }[side];
  const wantedTop = {
    left: trigger.top + (trigger.height - bubble.height) / 2,
    right: trigger.top + (trigger.height - bubble.height) / 2,
    top: trigger.top - bubble.height - GAP,
    bottom: trigger.bottom + GAP,
  }[side];
  const left = keepInside(wantedLeft + offset.left, bubble.width, screen.width);
  const top = keepInside(wantedTop + offset.top, bubble.height, screen.height);
  const isBeside = side === 'left' || side === 'right';
  return { left, top, arrowShift: isBeside ? wantedTop + offset.top - top : wantedLeft + offset.left - left };
}

const keepInside = (start: number, length: number, screen: number) => Math.max(MARGIN, Math.min(start, screen - length - MARGIN));
