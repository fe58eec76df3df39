/** What a form that offers to log in knows of the traveller. */
export enum LoginState {
  Loading,
  LoggedIn,
  LoggedOut,
}
