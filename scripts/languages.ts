import { readFileSync } from "node:fs";
import { type Plugin, parseSync } from "vite";

const COLUMNS: Record<string, 1 | 2> = { en: 1, tr: 2 };
const DICTIONARY = /^(.*\/dictionary\.ts)\?(en|tr)$/;
const IN_ONE_LANGUAGE = /\.ts\?(en|tr)$/;

interface Node {
  type?: string;
  value?: unknown;
  elements?: Node[];
}

/** The rows of a dictionary, each Arabic, English, Turkish. */
function rowsOf(node: unknown): string[][] {
  if (typeof node !== "object" || node === null) return [];
  const { type, elements } = node as Node;
  const texts = type === "ArrayExpression" && elements?.map((element) => element.value);
  if (texts && texts.length === 3 && texts.every((text) => typeof text === "string")) return [texts];
  return Object.values(node).flatMap(rowsOf);
}

/**
 * `dictionary.ts?en` has the English column alone, so that nobody loads a language that isn't theirs. A file that is
 * asked for as `?en` itself gets its dictionaries so.
 */
export function languageTexts(): Plugin {
  return {
    name: "language-texts",
    enforce: "pre",
    async resolveId(source, importer = "") {
      const [, language] = IN_ONE_LANGUAGE.exec(importer) ?? [];
      if (!language || !source.endsWith("/dictionary.ts")) return;
      const found = await this.resolve(source, importer, { skipSelf: true });
      return found && `${found.id}?${language}`;
    },
    load(id) {
      const [, file, language] = DICTIONARY.exec(id) ?? [];
      if (!file || !language) return;
      const { program } = parseSync(file, readFileSync(file, "utf8"));
      const pairs = rowsOf(program).map((row) => [row[0], row[COLUMNS[language] ?? 1]]);
      this.addWatchFile(file);
      return `export const rows = ${JSON.stringify(pairs)};`;
    },
  };
}
