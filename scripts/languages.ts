import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { type Plugin, parseSync } from "vite";
import { compileTemplates, looksFilled, type TemplateRule } from "../src/settings/language/templates.ts";

const COLUMNS: Record<string, 1 | 2> = { en: 1, tr: 2 };
const DICTIONARY = /^(.*\/dictionary\.ts)\?(en|tr|values)$/;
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

const readRows = (file: string): string[][] => rowsOf(parseSync(file, readFileSync(file, "utf8")).program);

function findTemplates(): TemplateRule[] {
  const files = readdirSync("src", { recursive: true, encoding: "utf8" }).filter((file) =>
    /[\\/]dictionary\.ts$/.test(file),
  );
  const rows = files.flatMap((file) => readRows(join("src", file)));
  return compileTemplates(rows.map(([arabic = "", english = ""]) => [arabic, english]));
}

/**
 * `dictionary.ts?en` has the English column alone, so that nobody loads a language that isn't theirs. A file that is
 * asked for as `?en` itself gets its dictionaries so. `?values` has the Arabic column, of the texts that have values or
 * look as if they had.
 */
export function languageTexts(): Plugin {
  let templates: TemplateRule[] | undefined;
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
      this.addWatchFile(file);
      const column = COLUMNS[language];
      const rows = readRows(file);
      if (column) return write(rows.map((row) => [row[0], row[column]]));
      templates ??= findTemplates();
      const rules = templates;
      return write(rows.filter(([arabic = ""]) => looksFilled(rules, arabic)).map(([arabic]) => [arabic, ""]));
    },
  };
}

const write = (pairs: unknown[][]) => `export const rows = ${JSON.stringify(pairs)};`;
