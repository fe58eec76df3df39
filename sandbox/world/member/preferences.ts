type Answer = 'ENABLED' | 'PENDING' | 'DISABLED';

/** Which messages a member wants. */
export class Preferences {
  emailMarketing = true;
  emailOperations = true;
  smsOperations: Answer = 'DISABLED';
  smsMarketing: Answer = 'DISABLED';
  pushMarketing = false;

  /** Each wish is a yes or a no. Marketing by text message starts only after the phone has confirmed it. */
  change(wishes: Partial<Record<'emailMarketing' | 'emailOperations' | 'smsOperations' | 'smsMarketing', boolean>>) {
    this.emailMarketing = wishes.emailMarketing ?? this.emailMarketing;
    this.emailOperations = wishes.emailOperations ?? this.emailOperations;
    if (wishes.smsOperations !== undefined) this.smsOperations = wishes.smsOperations ? 'ENABLED' : 'DISABLED';
    if (wishes.smsMarketing && this.smsMarketing === 'DISABLED') this.smsMarketing = 'PENDING';
    if (wishes.smsMarketing === false) this.smsMarketing = 'DISABLED';
  }
}
