/** The keys for moving around a seat map, by their position on the keyboard. */
export enum SeatMapKeyCode {
  ARROW_UP = 'ArrowUp',
  ARROW_DOWN = 'ArrowDown',
  ARROW_LEFT = 'ArrowLeft',
  ARROW_RIGHT = 'ArrowRight',
  SPACE = 'Space',
  ENTER = 'Enter',
  ESC = 'Escape',
}
