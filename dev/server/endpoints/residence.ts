import type { Residence } from "../../../src/people/profile/residence";
import type { Endpoints } from "../call";
import type { Town } from "../families";
import { type Account, records } from "../state";

/** Whoever has a profile has answered this question too. */
export const homes = records<Account, Residence>(({ username, countryCode }) => ({
  country: (username && countryCode) || "",
  governorate: username ? "العاصمة" : "",
  city: "",
}));

/** Newcomers get their profile later, and the question with it. */
export function seed({ state }: Town): void {
  for (const account of state.accounts.values()) homes(account);
}

export const endpoints: Endpoints = {
  "GET /residence": ({ me }) => {
    const residence = homes(me);
    return { residence, complete: residence.country !== "" && residence.governorate !== "" };
  },
  "POST /residence": ({ me, text }) => {
    const residence = { country: text("country"), governorate: text("governorate"), city: text("city") };
    return { residence: Object.assign(homes(me), residence) };
  },
};
