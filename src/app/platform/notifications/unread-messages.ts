import { Injectable } from '@angular/core';
import { readSession, removeSession, writeSession } from '../storage/session-storage';
import type { NotificationOptions } from './notification-service';

export interface Message {
  message: string;
  options: NotificationOptions;
}

const KEY = 'tavro-unread-messages';

/** Knows which messages the traveller hasn't closed, and keeps them in the tab when another page is about to replace the app. */
@Injectable({ providedIn: 'root' })
export class UnreadMessages {
  private readonly open = new Set<Message>();
  private isKeeping = false;

  /** Returns a function that must be called once the message is closed. */
  add(message: Message): () => void {
    this.open.add(message);
    this.write();
    return () => {
      this.open.delete(message);
      this.write();
    };
  }

  /** Keeps the open messages, and those that follow, until another page replaces the app. */
  keep() {
    this.isKeeping = true;
    this.write();
  }

  /** Stops keeping messages, and returns those that were kept when another page replaced the app. Otherwise they are still on screen. */
  take(): readonly Message[] {
    const kept = (!this.isKeeping && readSession<Message[]>(KEY)) || [];
    this.isKeeping = false;
    removeSession(KEY);
    return kept;
  }

  private write() {
    if (this.isKeeping) writeSession(KEY, [...this.open]);
  }
}
