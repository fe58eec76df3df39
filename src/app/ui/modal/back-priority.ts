/** The order in which the back button's handlers run, highest first. Ionic closes its own overlays at 100, and goes back a page at 0. */
export const BackPriority = { Panels: 102, Dialogs: 101, Pages: 98, OwnWays: 97, App: 1 } as const;
