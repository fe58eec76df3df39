/** In a file of its own, because every first visit loads it. */
export const LOGOUT = {
  operationName: 'logout',
  query: 'mutation logout($input: LogoutInput!) { logout(input: $input) { errorCode errorMessage } }',
};
