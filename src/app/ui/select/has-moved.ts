/** Tells a moving mouse from a resting one: browsers also send mouse events when a list opens or changes below a pointer that stands still. */
export const hasMoved = ({ movementX, movementY }: MouseEvent) => movementX !== 0 || movementY !== 0;
