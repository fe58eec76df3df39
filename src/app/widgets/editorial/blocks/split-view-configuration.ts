import type { FiftyFiftyEntry } from '../../../core/cms/cms-content';
import { richTextToHtml } from '../../../core/cms/rich-text-to-html';

/** The place of one half of a split view. Only left or right matters, and only while the two halves are side by side. */
export enum SplitViewResponsiveBehavior {
  LEFT_TOP,
  RIGHT_BOTTOM,
  LEFT_BOTTOM,
  RIGHT_TOP,
}

export interface SplitViewText {
  slot: SplitViewResponsiveBehavior;
  eyebrowText?: string | null;
  headerText?: string | null;
  /** Comes from outside, so use it only where it is sanitised. */
  bodyHtml: string;
  cta?: { text: string; action: () => void };
  terms?: { text: string; link?: string | null };
}

export interface SplitViewPicture {
  slot: SplitViewResponsiveBehavior;
  url?: string | null;
  alt?: string | null;
  rounded: boolean;
}

/** The content of a split view: a picture, and text beside it. */
export interface SplitViewConfiguration {
  content: SplitViewText;
  image: SplitViewPicture;
}

/** Converts an editor's entry. The callback receives the link of the pressed button. */
export function initSplitViewConfiguration(entry: FiftyFiftyEntry, callback: (link: string) => void): SplitViewConfiguration {
  const { ctaText, ctaLink, termsText, termsLink } = entry;
  const isImageLeft = entry.position === 'left';
  return {
    content: {
      slot: isImageLeft ? SplitViewResponsiveBehavior.RIGHT_TOP : SplitViewResponsiveBehavior.LEFT_TOP,
      eyebrowText: entry.eyebrowText,
      headerText: entry.title,
      bodyHtml: entry.text?.json ? richTextToHtml(entry.text.json) : '',
      cta: ctaText ? { text: ctaText, action: () => callback(ctaLink ?? '') } : undefined,
      terms: termsText ? { text: termsText, link: termsLink } : undefined,
    },
    image: {
      slot: isImageLeft ? SplitViewResponsiveBehavior.LEFT_BOTTOM : SplitViewResponsiveBehavior.RIGHT_BOTTOM,
      url: entry.image?.url,
      alt: entry.imageAltText,
      rounded: true,
    },
  };
}

/** Whether this half is on the left while the two are side by side. */
export const isOnTheLeft = (slot: SplitViewResponsiveBehavior) =>
  slot === SplitViewResponsiveBehavior.LEFT_TOP || slot === SplitViewResponsiveBehavior.LEFT_BOTTOM;
