/** The keys that move about a seat map, by their place on the keyboard. */
export enum SeatMapKeyCode {
  ARROW_UP = 'ArrowUp',
  ARROW_DOWN = 'ArrowDown',
  ARROW_LEFT = 'ArrowLeft',
  ARROW_RIGHT = 'ArrowRight',
  SPACE = 'Space',
  ENTER = 'Enter',
  ESC = 'Escape',
}
