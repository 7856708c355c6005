interface AssetCredit {
  /** where the work lies in the app: its path, or the package that brings it */
  file: string;
  what: string;
  author: string;
  license: string;
  source: string;
}

/** The works of others that ship with the app. A new sound or model brings its row along. */
export const ASSET_CREDITS: readonly AssetCredit[] = [
  {
    file: "@fontsource-variable/cairo",
    what: "Cairo (typeface)",
    author: "The Cairo Project Authors",
    license: "SIL OFL 1.1",
    source: "https://github.com/Gue3bara/Cairo",
  },
  {
    file: "lucide-react",
    what: "Lucide (icons)",
    author: "Lucide Icons and Contributors",
    license: "ISC",
    source: "https://lucide.dev",
  },
  {
    file: "country-flag-icons",
    what: "Country flags (drawings)",
    author: "catamphetamine",
    license: "MIT",
    source: "https://gitlab.com/catamphetamine/country-flag-icons",
  },
  {
    file: "three",
    what: "three.js (the 3D engine that draws gifts and entrances)",
    author: "three.js authors",
    license: "MIT",
    source: "https://threejs.org",
  },
];
