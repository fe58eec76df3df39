/** Tells a moving mouse from a resting one. Browsers also send mouse events when a list opens or changes below a resting pointer. */
export const hasMoved = ({ movementX, movementY }: MouseEvent) => movementX !== 0 || movementY !== 0;
