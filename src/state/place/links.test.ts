/*
 * Runs `parseAppLink` over a table of addresses, each with the kind and value it must give, or
 * null when it must be refused.
 */
import { expect, it } from "vitest";
import { parseAppLink } from "./links";

const hosts = ["zorva.test", "www.zorva.test"];
/**
 * 16 characters three times make 48, the exact length that the pattern for tokens asks for; one
 * more digit is refused below.
 */
const token = "0123456789abcdef".repeat(3);

it.each<[address: string, link: [kind: string, value: string] | null]>([
  [`https://zorva.test/?group=${token}`, ["group", token]],
  [`https://www.zorva.test/app?lang=en&watch=${token}`, ["watch", token]],
  [`https://zorva.test/?game=${token}`, ["game", token]],
  ["https://zorva.test/?friend=layla_1", ["friend", "layla_1"]],
  ["https://zorva.test/?invite=abcdefgh", ["invite", "ABCDEFGH"]],
  [`https://other.test/?group=${token}`, null],
  [`https://zorva.test.other.test/?group=${token}`, null],
  [`https://zorva.test/?group=${token}&watch=${token}`, null],
  [`https://zorva.test/?group=${token.toUpperCase()}`, null],
  [`https://zorva.test/?channel=${token}0`, null],
  ["https://zorva.test/?friend=Layla", null],
  ["https://zorva.test/?friend=", null],
  ["https://zorva.test/?invite=ABCDEFG1", null],
  ["http://zorva.test/?invite=ABCDEFGH", null],
  ["https://zorva.test/", null],
  ["@layla", null],
])("%s", (address, link) => {
  // `link &&` leaves null as it is, so refused addresses are compared with null itself.
  expect(parseAppLink(address, hosts)).toEqual(link && { kind: link[0], value: link[1] });
});
