import type { AllOwnFields } from "../../core/identity/profile";
import type { AppUser } from "../../core/records";
import type { ProfileDraft } from "./ProfileEditor";

export const profileDraft = (user: AppUser): ProfileDraft => ({
  name: user.name,
  username: user.username ?? "",
  bio: user.bio ?? "",
  country: user.countryCode ?? "",
  showCountry: user.showCountry !== false,
  age: user.age ? String(user.age) : "",
});

/**
 * The server takes a profile as a whole. What a person did not touch is therefore sent as it is now, never as it was
 * when a form was first filled: it may have changed on another phone.
 */
export function profileFields(user: AppUser, edits: Partial<ProfileDraft>): AllOwnFields {
  const { name, username, bio, country, showCountry, age } = { ...profileDraft(user), ...edits };
  return { name, username, countryCode: country, showCountry, bio, age: age ? Number(age) : null };
}
