/** The purchase steps of the wide layout. */
export enum ResponsiveStep {
  SelectOutbound,
  SelectInbound,
  LoginPrompt,
  SelectOutboundBundle,
  SelectInboundBundle,
}
