import { readdirSync, readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { join } from "node:path";

/** The folders of `src` that most people never open. */
const FAMILIES = ["watch", "assist", "admin", "drafttools"];

const IMPORT = /import \{([^}]*)\} from "lucide-react"/g;
const EXPORT = /export \{([^}]*)\} from '\.\/(icons\/[^']+)'/g;

const require = createRequire(import.meta.url);

/**
 * Which file an icon of the package comes in. A file of its own for each would cost a phone more to ask for than to read,
 * so there is one for all; but what one family alone uses comes with that family.
 */
export function iconFiles(): (module: string) => string {
  let own: Map<string, string> | undefined;
  return (module) => {
    own ??= findOwnIcons();
    const family = own.get(module.replaceAll("\\", "/").split("/dist/esm/")[1] ?? "");
    return family ? `icons-${family}` : "icons";
  };
}

/** by file of the package: the family that alone uses the icon */
function findOwnIcons(): Map<string, string> {
  const users = new Map<string, Set<string>>();
  for (const file of readdirSync("src", { recursive: true, encoding: "utf8" })) {
    if (!/(?<!\.test)\.tsx?$/.test(file)) continue;
    for (const [, names = ""] of readFileSync(join("src", file), "utf8").matchAll(IMPORT))
      for (const name of names.split(",")) {
        const icon = name.trim().split(" ")[0] ?? "";
        users.set(icon, (users.get(icon) ?? new Set()).add(file.split(/[\\/]/)[0] ?? ""));
      }
  }
  const own = new Map<string, string>();
  const index = readFileSync(join(require.resolve("lucide-react"), "../../esm/lucide-react.mjs"), "utf8");
  for (const [, names = "", icon = ""] of index.matchAll(EXPORT)) {
    const folders = new Set(
      names.split(",").flatMap((name) => [...(users.get(name.replace("default as", "").trim()) ?? [])]),
    );
    const [family = ""] = folders;
    if (folders.size === 1 && FAMILIES.includes(family)) own.set(icon, family);
  }
  return own;
}
