/** The result of a function that returns a text if asked to. */
export type Written<AsText extends boolean, Value> = AsText extends true ? string : Value;
