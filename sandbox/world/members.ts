/** A traveller with an account. */
export interface Member {
  email: string;
  password: string;
  customerNumber: string;
  /** The Tavry Rewards account. */
  programNumber: string;
  firstName: string;
  lastName: string;
}

/** The travellers with an account, and who is signed in where. */
export class Members {
  readonly list: Member[] = [];

  /** Whose identity token this is. */
  ofBearer(bearer: string | undefined): Member | undefined {
    return this.list.find((member) => member.customerNumber === bearer);
  }

  byProgramNumber(programNumber: string): Member | undefined {
    return this.list.find((member) => member.programNumber === programNumber);
  }
}
