/** In which order what lies on the page is asked when the traveller goes back; the phone kit closes its own overlays at 100. */
export const BackPriority = { Panels: 102, Dialogs: 101, Pages: 98, OwnWays: 97 } as const;
