/** The traveller's login status, for forms that offer to log in. */
export enum LoginState {
  Loading,
  LoggedIn,
  LoggedOut,
}
