/*
 * Configures Vite to bundle a React app together with the output of the project's own plugins, and
 * sorts its modules into a few named chunks.
 */
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { standIns } from "./dev/plugin.ts";
import { gamePages } from "./games/build.ts";
import { countryFlags } from "./scripts/flags.ts";
import { iconFiles } from "./scripts/icons.ts";
import { languageTexts } from "./scripts/languages.ts";
import { appParts } from "./scripts/parts.ts";

/**
 * The higher priority lets `first` claim start-up modules before the other groups: an icon needed
 * at start lands there, not in an icon chunk. `kit` takes `src/ui/Button.tsx` but not
 * `src/ui/CountryList.tsx`. Without recursive dependencies, a group takes only modules that match
 * it themselves, not what they import.
 */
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
          includeDependenciesRecursively: false,
          groups: [
            { name: "first", tags: ["$initial"], priority: 1 },
            { name: iconFiles(), debugName: "icons", test: /lucide-react/ },
            { name: "kit", test: /src\/ui\/(?!Country|dictionary)/ },
          ],
        },
      },
    },
  },
});
