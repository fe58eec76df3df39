/** What comes of an operation that writes its result out when asked for text. */
export type Written<AsText extends boolean, Value> = AsText extends true ? string : Value;
