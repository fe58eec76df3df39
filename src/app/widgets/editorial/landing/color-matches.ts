import type { LandingPageBlock, LandingPageEntry } from '../../../core/cms/cms-content';

type Color = string | null | undefined;

/** Two empty colours match, but an undefined colour matches nothing. */
export const compareBackgroundColors = (one: Color, other: Color) => one !== undefined && one === other;

/**
 * For each block, whether it has the same colour as the block above it. The flight search has a background of its own, so it never matches.
 */
export function colorMatches({ backgroundColor }: LandingPageEntry, blocks: readonly LandingPageBlock[]): boolean[] {
  return blocks.map((block, i) => {
    const above = blocks[i - 1];
    if (block.__typename === 'FlightSearchComponent' || above?.__typename === 'FlightSearchComponent') return false;
    return compareBackgroundColors(above ? above.backgroundColor : backgroundColor, block.backgroundColor);
  });
}
