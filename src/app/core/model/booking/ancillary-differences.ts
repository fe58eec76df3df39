/** What of one kind, seats, bags or extras, was added to a booking and taken off it. */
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

/** Lists something that stands for `count` pieces. */
export function addAncillaryDetail(differences: AncillaryDifferences, isAdded: boolean, detail: AncillaryDetail, count = 1) {
  differences[isAdded ? 'addedAncillaryDetails' : 'removedAncillaryDetails'].push(detail);
  differences[isAdded ? 'addedCount' : 'removedCount'] += count;
  differences.totalCount += count;
}
