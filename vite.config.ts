import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { standIns } from "./dev/plugin";
import { gamePages } from "./games/build";
import { countryFlags } from "./scripts/flags";

export default defineConfig({
  plugins: [react(), gamePages(), countryFlags(), standIns()],
  build: {
    target: "chrome111",
    assetsInlineLimit: 0,
    chunkSizeWarningLimit: 1000,
  },
});
