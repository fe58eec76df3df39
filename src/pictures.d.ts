/** A picture imported into a script with `with { loader: 'dataurl' }`, so that it is available without a network. */
declare module '*.svg' {
  const address: string;
  export default address;
}
