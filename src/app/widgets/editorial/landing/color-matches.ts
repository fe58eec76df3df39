import type { LandingPage, LandingPageBlock } from '../../../core/cms/cms-content';

type Color = string | null | undefined;

/** A colour that isn't told at all is like no other; two that are left empty are alike. */
export const compareBackgroundColors = (one: Color, other: Color) => one !== undefined && one === other;

/** For each block, whether it goes on in the colour above it. The search brings a band of its own. */
export function colorMatches({ backgroundColor }: LandingPage, blocks: readonly LandingPageBlock[]): boolean[] {
  return blocks.map((block, i) => {
    const above = blocks[i - 1];
    if (block.__typename === 'FlightSearchComponent' || above?.__typename === 'FlightSearchComponent') return false;
    return compareBackgroundColors(above ? above.backgroundColor : backgroundColor, block.backgroundColor);
  });
}
