// Tries the relay for real, as root, on a Debian or Ubuntu machine where it may be installed:
//   node tools/coturn/try.mjs
// Nothing leaves the machine, and of the settings made here none stays.
import assert from "node:assert/strict";
import { execFileSync, spawn, spawnSync } from "node:child_process";
import { createHmac } from "node:crypto";
import { createSocket } from "node:dgram";
import { once } from "node:events";
import { copyFileSync, existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import { chromium } from "playwright";
import { findBrowser, mediaFlags } from "../../scripts/browser.mjs";

const CONFIG = "/etc/turnserver.conf";
const FIREWALL = "/etc/turnserver.nft";
const UNIT = "/etc/systemd/system/coturn.service.d/firewall.conf";
const HERE = "127.0.0.1";
const PATIENCE_MS = 10_000;
/**
 * One address from each kind of IPv4 range that isn't public: private, shared by carriers, and
 * link-local, where cloud machines keep their metadata.
 */
const CLOSED = ["10.1.2.3", "100.100.100.200", "169.254.169.254", "172.31.0.1", "192.168.1.1"];
/**
 * The second and third are a private IPv4 address in IPv6 dress, once mapped and once behind the
 * NAT64 prefix: a01:203 in hex is 10, 1, 2, 3. A rule for IPv4 alone could miss them.
 */
const CLOSED_V6 = ["::1", "::ffff:10.1.2.3", "64:ff9b::a01:203", "fd00:ec2::254", "fe80::1"];

function install(...given) {
  const script = new URL("install.sh", import.meta.url).pathname;
  const told = execFileSync(script, given, { stdio: ["ignore", "pipe", "ignore"] }).toString();
  // Relies on the order of the script's output: the second line holds the URLs, parted by commas,
  // and the fifth the secret.
  const [, urls, , , secret] = told.split("\n");
  return { urls: urls.split(","), secret };
}

const idOf = (kind) => Number(execFileSync("id", [kind, "turnserver"]).toString());
const isRunning = () => spawnSync("pidof", ["turnserver"]).status === 0;
/**
 * Unlike execFileSync, spawnSync doesn't throw when the command fails, so stopping a service that
 * isn't running is no error.
 */
const service = (deed) => spawnSync("invoke-rc.d", ["coturn", deed], { stdio: "ignore" });

/** Gives the way back. */
function keepSettings() {
  const folder = mkdtempSync(join(tmpdir(), "relay-"));
  const files = [CONFIG, "/etc/default/coturn", FIREWALL, UNIT].map((file, at) => ({
    file,
    copy: join(folder, `${at}`),
  }));
  // Asked before the installation, which may start the service itself.
  const wasRunning = isRunning();
  // A file that doesn't exist leaves no copy, and on the way back a missing copy means that the
  // file has to go.
  for (const { file, copy } of files) if (existsSync(file)) copyFileSync(file, copy);
  return () => {
    service("stop");
    for (const { file, copy } of files)
      if (existsSync(copy)) copyFileSync(copy, file);
      else rmSync(file, { force: true });
    rmSync(folder, { recursive: true });
    spawnSync("nft", ["delete", "table", "inet", "zorva_relay"], { stdio: "ignore" });
    // The files are back by now, so this one exists only if it did before, and its old rules are
    // loaded again.
    if (existsSync(FIREWALL)) execFileSync("nft", ["-f", FIREWALL]);
    if (existsSync("/run/systemd/system")) spawnSync("systemctl", ["daemon-reload"]);
    if (wasRunning) service("start");
  };
}

/** What each of two pages hears of the other when only the relay may carry it. */
async function talk(url, secret) {
  // The relay reads the name as the second at which it expires, here ten minutes from now,
  // followed by a free label.
  const username = `${Math.floor(Date.now() / 1000) + 600}:try`;
  // The password is the HMAC-SHA1 of that name under the shared secret, so the relay can check it
  // without a list of users.
  const credential = createHmac("sha1", secret).update(username).digest("base64");
  const settings = { iceServers: [{ urls: url, username, credential }], iceTransportPolicy: "relay" };
  const pages = [await browser.newPage(), await browser.newPage()];
  const ask = (page, what, given) => page.evaluate(what, given);
  for (const page of pages)
    await ask(
      page,
      ([settings, patience]) => {
        const peer = new RTCPeerConnection(settings);
        // Both pages make the channel themselves under the same id, so neither waits for the other
        // to announce it. It must exist before the offer, which would otherwise have nothing to
        // connect.
        const channel = peer.createDataChannel("talk", { negotiated: true, id: 1 });
        channel.onopen = () => channel.send("hello");
        // Settles with whichever comes first, the message or the word nothing, so a failed
        // connection gives a result to compare and not an error.
        window.heard = new Promise((resolve) => {
          channel.onmessage = ({ data }) => resolve(data);
          setTimeout(resolve, patience, "nothing");
        });
        // Serves all three steps: with no argument it makes the offer, with an offer the answer,
        // and with an answer it only completes the connection.
        window.describe = async (remote) => {
          if (remote) await peer.setRemoteDescription(remote);
          if (peer.signalingState === "stable" && remote) return;
          await peer.setLocalDescription();
          // Waits until the description contains all relay candidates, as it is handed over once
          // and none are sent later.
          while (peer.iceGatheringState !== "complete")
            await new Promise((resolve) => peer.addEventListener("icegatheringstatechange", resolve, { once: true }));
          return peer.localDescription.toJSON();
        };
      },
      [settings, PATIENCE_MS],
    );
  const [caller, callee] = pages;
  const offer = await ask(caller, () => window.describe());
  // The callee's answer is awaited first, then given to the caller.
  await ask(caller, (answer) => window.describe(answer), await ask(callee, (offer) => window.describe(offer), offer));
  return Promise.all(pages.map((page) => ask(page, () => window.heard)));
}

/** How the relay's own test client is asked to send something there. */
const sending = (secret, address, ...more) => [
  "-W",
  secret,
  "-u",
  "try",
  "-n",
  "1",
  "-c",
  address.includes(":") ? "-x" : "-X",
  "-e",
  address,
  ...more,
  HERE,
];

/** Whether the relay refuses to send anything there. */
const isClosed = (secret) => (address) => {
  const { stdout, stderr } = spawnSync("turnutils_uclient", sending(secret, address), { timeout: 2_000 });
  // Only a spoken refusal counts; a client that times out or fails otherwise leaves the address as
  // not closed.
  return `${stdout}${stderr}`.includes("403 (Forbidden IP)");
};

/** Whether something on this machine hears the relay. */
async function hears(port, secret) {
  const socket = createSocket("udp4").bind(port, HERE);
  // The client starts only once the socket listens, so its first packet can't be lost.
  await once(socket, "listening");
  const client = spawn("turnutils_uclient", sending(secret, HERE, "-r", `${port}`), { stdio: "ignore" });
  const heard = await Promise.race([once(socket, "message"), pause(PATIENCE_MS, undefined, { ref: false })]);
  client.kill();
  socket.close();
  return heard !== undefined;
}

/**
 * Taken before the installation changes anything, and outside the try, since there is nothing to
 * put back if it fails.
 */
const putBack = keepSettings();
let relay;
let browser;
try {
  const { urls, secret } = install();
  const written = readFileSync(CONFIG, "utf8");
  assert.deepEqual(install(), { urls, secret }, "a second run keeps address and secret");
  assert.equal(readFileSync(CONFIG, "utf8"), written, "a second run changes nothing");
  // Frees the ports for the relay started below with its extra options.
  service("stop");

  const inside = ["--listening-ip", HERE, "--relay-ip", HERE, "--relay-ip", "::1"];
  const loopback = ["--allow-loopback-peers", "--cli-password", "none", "--allowed-peer-ip", HERE];
  // The firewall knows the relay by its user.
  const who = { uid: idOf("-u"), gid: idOf("-g") };
  relay = spawn("turnserver", ["-c", CONFIG, "--log-file", "stdout", ...inside, ...loopback], {
    stdio: "ignore",
    ...who,
  });
  browser = await chromium.launch({ executablePath: findBrowser(), args: mediaFlags });

  for (const url of urls) {
    // Keeps port and transport and swaps the host: turn:host:3478?transport=tcp becomes the same
    // URL on this machine.
    const inner = url.replace(/^turn:.*:(?=\d)/, `turn:${HERE}:`);
    assert.deepEqual(await talk(inner, secret), ["hello", "hello"], url);
  }
  // Shows that the greetings above really depended on the relay accepting the password.
  assert.deepEqual(await talk(`turn:${HERE}:3478`, `${secret}0`), ["nothing", "nothing"], "another secret");
  const closed = [...CLOSED, ...CLOSED_V6];
  assert.deepEqual(closed.filter(isClosed(secret)), closed);
  // Without this, a relay that refuses every address would pass the check before it.
  assert.deepEqual(["203.0.113.9", "2a01::9"].filter(isClosed(secret)), [], "public addresses");
  assert.equal(await hears(5_300, secret), false, "a service of the relay's own machine");
  assert.equal(await hears(50_300, secret), true, "the places of other callers");
  console.log("Two pages talk through the relay alone, and it reaches no private address and no service beside it.");
} finally {
  await browser?.close();
  relay?.kill();
  // Comes last, when the browser and the relay have been told to end.
  putBack();
}
