import { expect, it } from "vitest";
import { browserClock } from "./browser";
import { browserMedia } from "./browserMedia";
import { PEERS_SAY, playPeers } from "./testPeers";

it("connects two peers that speak as the simulated ones do", async () => {
  expect(await playPeers(browserClock, [browserMedia, browserMedia])).toEqual(PEERS_SAY);
});
