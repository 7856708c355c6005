import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { standIns } from "./dev/plugin.ts";
import { gamePages } from "./games/build.ts";
import { countryFlags } from "./scripts/flags.ts";
import { languageTexts } from "./scripts/languages.ts";
import { appParts } from "./scripts/parts.ts";

export default defineConfig({
  cacheDir: ".cache/vite",
  plugins: [react(), gamePages(), countryFlags(), languageTexts(), standIns(), appParts()],
  build: {
    target: "chrome111",
    assetsInlineLimit: 0,
    chunkSizeWarningLimit: 1000,
    // every web view that the app starts on knows it
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: {
        codeSplitting: {
          // A file of its own for each icon would cost a phone more to ask for than to read.
          includeDependenciesRecursively: false,
          groups: [
            { name: "first", tags: ["$initial"], priority: 1 },
            { name: "icons", test: /lucide-react/ },
            { name: "kit", test: /src\/ui\/(?!Country)/ },
          ],
        },
      },
    },
  },
});
