/** A picture that is part of a script, by `with { loader: 'dataurl' }`: it is there without a network too. */
declare module '*.svg' {
  const address: string;
  export default address;
}
