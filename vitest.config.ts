import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig, type TestProjectInlineConfiguration } from "vitest/config";
import { findBrowser, mediaFlags } from "./scripts/browser.mjs";
import { languageTexts } from "./scripts/languages.ts";

const FILMS = "src/watch/studio/*.browser.test.{ts,tsx}";

const inBrowser = (name: string, test: TestProjectInlineConfiguration["test"]): TestProjectInlineConfiguration => ({
  extends: true,
  plugins: [react()],
  optimizeDeps: {
    include: [
      "react-dom/client",
      "react/jsx-dev-runtime",
      "lucide-react",
      "@capacitor/app",
      "@capacitor/camera",
      "@capacitor/geolocation",
      "@capacitor/splash-screen",
    ],
  },
  test: {
    name,
    // no map of a public service
    env: { VITE_TILE_ORIGIN: "/no-map" },
    testTimeout: 60_000,
    expect: { poll: { timeout: 15_000 } },
    setupFiles: ["src/ui/testPatience.ts"],
    ...test,
    browser: {
      enabled: true,
      headless: true,
      screenshotFailures: false,
      provider: playwright({
        // `expect.poll.timeout` doesn't hold for presses and `expect.element`: a red test would take two minutes.
        actionTimeout: 15_000,
        launchOptions: { executablePath: findBrowser(), args: mediaFlags },
      }),
      instances: [{ browser: "chromium", viewport: { width: 360, height: 740 } }],
    },
  },
});

export default defineConfig({
  // Not in node_modules, whose files several checkouts may share.
  cacheDir: ".cache/vite",
  plugins: [languageTexts()],
  // Times are long: a busy machine may be slow, never wrong.
  test: {
    browser: { connectTimeout: 180_000 },
    projects: [
      {
        extends: true,
        test: {
          name: "node",
          include: ["{src,games,dev}/**/*.test.ts"],
          exclude: ["**/*.browser.test.*"],
          environment: "node",
          testTimeout: 30_000,
        },
      },
      inBrowser("browser", { include: ["{src,games}/**/*.browser.test.{ts,tsx}"], exclude: [FILMS] }),
      // Films play and are recorded in real time: beside other tests pictures are left out.
      inBrowser("films", { include: [FILMS], sequence: { groupOrder: 1 }, maxWorkers: 1 }),
      {
        extends: true,
        test: {
          name: "journeys",
          include: ["journeys/**/*.test.ts"],
          environment: "node",
          testTimeout: 180_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 30_000 } },
          maxWorkers: 4,
        },
      },
    ],
  },
});
