import { whileSignedIn } from "../../core/app";
import type { Undo } from "../../core/events";
import { holdPage } from "../../core/restart";
import type { SendWishes } from "./rules";

/** A file that its person looks at before it is sent. */
export interface Review {
  file: File;
  wishes: SendWishes;
  /** the photo editor is open over it */
  isEditing?: boolean;
  /** an edit of the file was lost, and it doesn't go out without it */
  isStale?: boolean;
}

/** by chat: whatever opens in the chat's place, the file waits there */
const reviews = new Map<string, Review>();
let letGo: Undo | undefined;

export const hasReviews = (): boolean => reviews.size > 0;
export const reviewIn = (chat: string): Review | undefined => reviews.get(chat);

export function keepReview(chat: string, review: Review | undefined): void {
  if (review) reviews.set(chat, review);
  else reviews.delete(chat);
  holdWhileAny();
}

function holdWhileAny(): void {
  if (reviews.size > 0) letGo ??= holdPage();
  else {
    letGo?.();
    letGo = undefined;
  }
}

whileSignedIn(() => () => {
  reviews.clear();
  holdWhileAny();
});
