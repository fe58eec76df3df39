/** CSS pixels. Plain attributes in templates pass them as text. */
export type IconLength = number | string;
