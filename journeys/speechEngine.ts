import type { Page } from "playwright";
import { answerSpeech } from "../dev/speech/engine";

/** Opens the page on the speech engine's own computer: the engine answers a page at plain `localhost` alone. */
export async function moveToSpeechEngine(page: Page, search = "?as=sara"): Promise<void> {
  const address = new URL(page.url());
  address.hostname = "localhost";
  await page.route("http://127.0.0.1:43782/**", async (route) => {
    const request = route.request();
    const { status, headers, body } = answerSpeech({
      method: request.method(),
      url: new URL(request.url()).pathname,
      headers: { ...request.headers(), origin: address.origin },
      body: request.postDataBuffer() ?? "",
    });
    await route.fulfill({ status, headers, body: Buffer.from(body) });
  });
  await page.goto(`${address.origin}/${search}`);
}
