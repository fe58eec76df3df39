/** The items of one kind (seats, bags or extras) that were added to a booking or removed from it. */
export interface AncillaryDifferences {
  totalCount: number;
  addedCount: number;
  removedCount: number;
  addedAncillaryDetails: AncillaryDetail[];
  removedAncillaryDetails: AncillaryDetail[];
}

export interface AncillaryDetail {
  title: string;
  details: string[];
}

export const noAncillaryDifferences = (): AncillaryDifferences => ({
  totalCount: 0,
  addedCount: 0,
  removedCount: 0,
  addedAncillaryDetails: [],
  removedAncillaryDetails: [],
});

/** Adds a line that covers `count` items. */
export function addAncillaryDetail(differences: AncillaryDifferences, isAdded: boolean, detail: AncillaryDetail, count = 1) {
  differences[isAdded ? 'addedAncillaryDetails' : 'removedAncillaryDetails'].push(detail);
  differences[isAdded ? 'addedCount' : 'removedCount'] += count;
  differences.totalCount += count;
}
