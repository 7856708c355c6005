/*
 * Tests how codes are read and derived, how names and pictures are compared, and how proofs of a
 * call are judged. The expected hash of a code and the pin of a key are computed with node:crypto,
 * apart from the functions under test. The proofs use real key pairs that are made once; one good
 * input is signed, and each case in the table replaces a few of its fields.
 */
import { createHash, pbkdf2Sync, type webcrypto } from "node:crypto";
import { describe, expect, it, test } from "vitest";
import { isAcceptedPicture } from "../kit/media";
import { admitProof, type CallProof, callProofMessage, verifyCallProof } from "./callProof";
import { canCompare, compareRecords, normaliseRecordName } from "./records";
import { deriveCodeHash, randomHex, readCode } from "./secrets";

// The first two are the same number in Arabic-Indic and in Persian digits; the others are a digit
// short and a letter too many.
test.each([
  ["٤٨٢٠١٥", "482015"],
  ["۴۸۲۰۱۵", "482015"],
  ["48201", undefined],
  ["48201a", undefined],
])("%s as a code is %s", (typed, code) => expect(readCode(typed)).toBe(code));

it("keeps a code only as what a text of salt makes of it", async () => {
  const salt = randomHex();
  // The default of 18 bytes gives two hex digits for each, so 36.
  expect(salt).toMatch(/^[\da-f]{36}$/);
  // The salt goes in as its 36 characters, not as the 18 bytes they spell; decoding it on one side
  // would give another hash.
  const expected = pbkdf2Sync("482015", salt, 100_000, 32, "sha256").toString("hex");
  expect(await deriveCodeHash("482015", salt)).toBe(expected);
});

// The first three differ in spaces, alef forms, vowel marks, width or case, and are folded. The
// next two hold an invisible character, and the last is one over the limit of 130, so all three
// come out empty.
test.each([
  [" أحمد   علي ", "احمد علي"],
  ["ٱلأَحْمَد", "الاحمد"],
  ["ＳＡＲＡ", "sara"],
  ["sa\u200bra", ""],
  ["\u200fsara", ""],
  ["a".repeat(131), ""],
])("%j is compared as %j", (name, folded) => expect(normaliseRecordName(name)).toBe(folded));

describe("two records", () => {
  const picture = (content: string, type = "image/png") => new File([content], "p", { type });
  // The content serves as its own digest, so equal pictures give equal texts without any hashing.
  const digest = async (bytes: ArrayBuffer) => Buffer.from(bytes).toString();

  it("are alike only in what both have", async () => {
    const [one, other] = [{ name: "أحمد", picture: picture("same") }, { name: "احمد" }];
    expect(await compareRecords(one, other, digest)).toEqual({ names: true, pictures: undefined });
    // A name of nothing but a zero-width space folds to empty, so names can't be compared while
    // the pictures still can.
    const changed = { name: "\u200b", picture: picture("cropped") };
    expect(await compareRecords(one, changed, digest)).toEqual({ names: undefined, pictures: false });
    expect(canCompare(one, changed)).toBe(true);
    // One has just a name that counts and the other just a picture, which leaves nothing that both
    // have.
    expect(canCompare(other, changed)).toBe(false);
  });

  it("take pictures of a few kinds, up to 8 MiB", () => {
    expect(isAcceptedPicture(picture("x", "image/gif"))).toBe(false);
    expect(isAcceptedPicture(picture(""))).toBe(false);
    // Type and size are enough here, so no file of 8 MiB has to be built.
    expect([8 * 1024 ** 2, 8 * 1024 ** 2 + 1].map((size) => isAcceptedPicture({ type: "image/webp", size }))).toEqual([
      true,
      false,
    ]);
  });
});

// Async, because the table of cases below needs the signed input when the tests are collected.
describe("the proof of a call", async () => {
  const { subtle } = crypto;
  const algorithm = { name: "ECDSA", namedCurve: "P-256", hash: "SHA-256" };
  const makeKeys = async () => {
    const keys = (await subtle.generateKey(algorithm, true, ["sign", "verify"])) as webcrypto.CryptoKeyPair;
    const spki = Buffer.from(await subtle.exportKey("spki", keys.publicKey));
    // Upper case here and spaces around it in sign, so the good input passes only when the pin is
    // trimmed and lowercased.
    const pin = createHash("sha256").update(spki).digest("hex").toUpperCase();
    return { keys, pin, jwk: await subtle.exportKey("jwk", keys.publicKey) };
  };
  const [{ keys, pin, jwk }, stranger] = await Promise.all([makeKeys(), makeKeys()]);
  const now = Date.now();
  // Ends in 50 seconds: within the limit of a minute, with time to spare for the second look at
  // the clock.
  const session = {
    caller: "sara",
    recipient: "layla",
    callId: "call_1",
    challenge: "x".repeat(22),
    expiresAt: now + 50_000,
  };
  const sign = async (signed: typeof session) => {
    const signature = await subtle.sign(algorithm, keys.privateKey, callProofMessage(signed));
    const text = JSON.stringify(signed);
    return {
      expected: text,
      presented: text,
      publicKey: JSON.stringify(jwk),
      pin: ` ${pin} `,
      signature: Buffer.from(signature).toString("hex"),
    };
  };
  const good = await sign(session);
  const { d } = await subtle.exportKey("jwk", keys.privateKey);
  const presented = (changes: object) => JSON.stringify({ ...session, ...changes });

  // A caller named "layla" equals the recipient, so parsing fails before the sessions are
  // compared. The stranger's key with its own pin gets past the pin and fails at the signature.
  test.each<[string, Partial<typeof good>, CallProof["status"]]>([
    ["good", {}, "valid"],
    ["in another order", { presented: JSON.stringify(session, Object.keys(session).reverse()) }, "valid"],
    ["of another time", { presented: presented({ expiresAt: now + 50_001 }) }, "mismatch"],
    ["of somebody who calls himself", { presented: presented({ caller: "layla" }) }, "invalid"],
    ["of no session", { presented: "[]" }, "invalid"],
    ["too long", { presented: good.presented + " ".repeat(1_000) }, "invalid"],
    ["with another one's pin", { pin: stranger.pin }, "not-pinned"],
    ["with another one's key", { publicKey: JSON.stringify(stranger.jwk), pin: stranger.pin }, "invalid"],
    ["with a secret key", { publicKey: JSON.stringify({ ...jwk, d }) }, "invalid"],
    ["cut short", { signature: good.signature.slice(2) }, "invalid"],
  ])("%s", async (_, changes, status) => {
    expect((await verifyCallProof({ ...good, ...changes }, now)).status).toBe(status);
  });

  it("holds for a minute, also when it is looked at slowly", async () => {
    const long = await sign({ ...session, expiresAt: now + 61_000 });
    // The empty signature would be invalid, but the time is checked first: 61 seconds are over the
    // limit.
    expect(await verifyCallProof({ ...long, signature: "" }, now)).toEqual({ status: "expired" });
    const over = await sign({ ...session, expiresAt: now - 1 });
    // At the given start 999 ms are left, so the first look passes and it is the second one that
    // finds the time over.
    expect(await verifyCallProof(over, now - 1_000)).toEqual({ status: "expired" });
  });

  it("counts once, and forty of them", async () => {
    const used = new Set<string>();
    const proof = await verifyCallProof(good, now);
    expect([admitProof(proof, used), admitProof(proof, used)]).toEqual(["valid", "repeat"]);
    // The good proof is already in the set, so 39 more fill it to 40.
    for (let more = 1; more < 40; more++) admitProof({ status: "valid", key: `${more}` }, used);
    expect(admitProof({ status: "valid", key: "new" }, used)).toBe("invalid");
  });
});
