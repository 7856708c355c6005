import { whileSignedIn } from "../../core/app";
import type { SharedContent } from "../../core/records";
import { createStore } from "../../core/store";

/** The watch tab keeps playing beside the other pages once it was mounted. */
interface WatchLayer {
  mounted: boolean;
  play?: { url: string; at: number };
  shared?: SharedContent;
}

export const watchLayer = createStore<WatchLayer>({ mounted: false });
/** What is shared into the app before a sign-in waits for whoever signs in. */
whileSignedIn(() => () => watchLayer.set({ mounted: false }));

export const patchWatch = (part: Partial<WatchLayer>) => watchLayer.set((now) => ({ ...now, ...part }));
