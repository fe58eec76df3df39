/** CSS pixels; a plain attribute in a template gives them as text. */
export type IconLength = number | string;
