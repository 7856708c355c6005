import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { findBrowser, mediaFlags } from "./scripts/browser.mjs";

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: "node",
          include: ["{src,games,dev}/**/*.test.ts"],
          exclude: ["**/*.browser.test.*"],
          environment: "node",
        },
      },
      {
        plugins: [react()],
        optimizeDeps: { include: ["react-dom/client", "react/jsx-dev-runtime", "lucide-react", "@capacitor/app"] },
        test: {
          name: "browser",
          // A busy machine may be slow, never wrong.
          testTimeout: 30_000,
          expect: { poll: { timeout: 10_000 } },
          include: ["{src,games}/**/*.browser.test.{ts,tsx}"],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findBrowser(), args: mediaFlags } }),
            instances: [{ browser: "chromium", viewport: { width: 360, height: 740 } }],
          },
        },
      },
      {
        test: {
          name: "journeys",
          include: ["journeys/**/*.test.ts"],
          environment: "node",
          testTimeout: 60_000,
          hookTimeout: 60_000,
          maxWorkers: 4,
        },
      },
    ],
  },
});
