// Apart from the sign-in itself, whose hashing every start would load with it.
import type { PreloginResult } from './prelogin';

/** What the vault needs of a sign-in to open with the same password. */
export interface PostLoginInfo {
  userId: string;
  email: string;
  scheme: PreloginResult['scheme'];
  /** Null for an account that signs in with its password. */
  accountSalt: string | null;
  password: string;
  /** This sign-in moved the account from its password to a key. */
  upgraded: boolean;
}

type PostLoginHandler = (info: PostLoginInfo) => unknown;
let postLoginHandler: PostLoginHandler | null = null;

/** Runs after every sign-in, which waits for it. A later handler takes the place of the earlier one. */
export function registerPostLoginHandler(handler: PostLoginHandler): void {
  postLoginHandler = handler;
}

export const getPostLoginHandler = (): PostLoginHandler | null => postLoginHandler;

let lastSignIn: Promise<unknown> = Promise.resolve();

/** The session begins before all that follows a sign-in is done, such as reading the account's keys: wait for it here. */
export const whenSignInIsOver = async (): Promise<void> => void (await lastSignIn);

export function noteSignIn(signIn: Promise<void>): Promise<void> {
  lastSignIn = signIn.catch(() => {});
  return signIn;
}
