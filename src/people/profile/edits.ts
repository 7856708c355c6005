import { whileSignedIn } from "../../core/app";
import { createStore } from "../../core/store";
import type { ProfileDraft } from "./ProfileEditor";
import type { Residence } from "./residence";

/** What was typed into the profile and isn't saved yet: it is still there when one comes back to it. */
interface ProfileEdits {
  profile: Partial<ProfileDraft>;
  residence: Partial<Residence>;
}

const NONE: ProfileEdits = { profile: {}, residence: {} };

export const profileEdits = createStore(NONE);
export const forgetEdits = () => profileEdits.set(NONE);
whileSignedIn(() => forgetEdits);
