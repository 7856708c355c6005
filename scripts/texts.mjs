/**
 * npm run texts [-- folder]
 *
 * Lists the Arabic texts of the interface that have no row in any `dictionary.ts`, as rows to fill in, and the rows
 * that cannot work. Fails while there is one. A value inside a text reads `{}`.
 *
 * Left out by themselves: types, what is only compared (`===`, `case`, `includes`, `startsWith` …) and what stands in
 * an element marked `data-no-i18n`. Anything else that needs no row says so in a comment, with its reason:
 *
 *   // not translated: words that the search matches     leaves out the statement, entry or element that follows
 *   // nothing here is translated: names of emoji        leaves out the whole file
 *
 * The tools beside the composer have no rows: the server translates them when they are shown. Only what a template of
 * another room fits needs one there, or it gets that room's words.
 *
 * What the stand-in server refuses with has its row in one of its own `sentences`, or here.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join, relative } from "node:path";
import { parseSync } from "vite";

const ARABIC_LETTER = /[\u0620-\u064a\u0671-\u06d3]/;
const ONLY_COMPARED = new Set(["includes", "startsWith", "endsWith", "indexOf", "lastIndexOf", "split", "has"]);
const COMPARISONS = new Set(["===", "!==", "==", "!="]);

const isServersTask = (file) => /^src\/drafttools\/(?!composer\/)/.test(file);
/** Families with a file of texts of their own, which only their screens wait for. */
const FAMILY = /^src\/(watch|assist|admin)\//;
const STAFF = /^src\/admin\/(panel|lab)\//;
const familyOf = (file) => (STAFF.test(file) ? "staff" : FAMILY.exec(file)?.[1]);
/** The studio speaks its languages itself, and what only listens has no texts. */
const LAZY_WITHOUT_TEXTS =
  /lazyScreen\(\s*(?:async )?\(\) =>\s*\(?(?:await )?import\("(?:\.\.\/)+((?:watch|assist|admin)\/(?!studio\/|screens\/AssistLayer)\w+\/?)/g;

const folder = chosenFolder(process.argv[2] ?? "src");
const sources = listSources("src");
const rows = new Map();
const wrongRows = new Map();
const missing = new Map();
const splitTexts = new Map();
const withoutTexts = new Map();

for (const file of sources.filter(isDictionary)) readRows(file);
const templates = [...rows.keys()].filter((arabic) => arabic.includes("{}"));
for (const file of sources)
  if (!isDictionary(file) && isIn(folder, file)) {
    for (const text of new Set(readTexts(file)))
      if (!hasRow(text, file) && (!isServersTask(file) || isTaken(text)))
        note(missing, file, `[${JSON.stringify(text)}, "", ""],`);
    for (const [, screen] of readFileSync(file, "utf8").matchAll(LAZY_WITHOUT_TEXTS)) {
      const family = familyOf(`src/${screen}`);
      if (familyOf(file) !== family) note(withoutTexts, file, `lazyScreen(withTexts("${family}", …))`);
    }
  }

const served = listSources("dev/server").map((file) => ({ file, code: readFileSync(file, "utf8") }));
const sentences = served.flatMap(({ code }) => [...code.matchAll(/\[\s*"([^"]+)"(?:,\s*"[^"]+"){2},?\s*\]/g)]);
const isSaid = new Set([...rows.keys(), ...sentences.map(([, arabic]) => arabic)]);
for (const { file, code } of served)
  for (const [, text] of code.matchAll(/\brefuse\(\s*\d+,\s*"([^"]+)"/g))
    if (!isSaid.has(text)) note(missing, file, `[${JSON.stringify(text)}, "", ""],`);

print("Texts without a row", missing);
print("Values beside a text: write both as one template literal, in an element with data-tpl", splitTexts);
print("Rows that cannot work", wrongRows);
print("Screens that open without their family's texts", withoutTexts);
if (missing.size + splitTexts.size + wrongRows.size + withoutTexts.size > 0) process.exitCode = 1;
else console.log(`Every text has its row (${rows.size} rows).`);

function chosenFolder(name) {
  const path = relative(".", name).replaceAll("\\", "/");
  return isIn("src", path) ? path : `src/${path}`;
}

function isIn(parent, path) {
  return path === parent || path.startsWith(`${parent}/`);
}

function listSources(parent) {
  return readdirSync(parent, { recursive: true })
    .map((name) => join(parent, name).replaceAll("\\", "/"))
    .filter((name) => /\.tsx?$/.test(name) && !/\.test\.tsx?$/.test(name))
    .sort();
}

function isDictionary(file) {
  return file.endsWith("/dictionary.ts");
}

/** A family's rows are on the page with its own screens alone. */
function hasRow(text, file) {
  return rows.get(text)?.families.some((family) => !family || family === familyOf(file)) ?? false;
}

/** As the app's own translator sees it: what ends as a sentence doesn't end as a value. */
function isTaken(text) {
  const isSentence = /[\u0620-\u0652]\.$/.test(text);
  return templates.some((template) => {
    const pattern = template.replace(/[.*+?^$()|[\]\\]/g, "\\$&").replaceAll("{}", "[^]+?");
    return !(isSentence && template.endsWith("{}")) && new RegExp(`^${pattern}$`).test(text.replaceAll("{}", "1"));
  });
}

function note(list, file, line) {
  list.set(file, [...(list.get(file) ?? []), line]);
}

function print(title, list) {
  if (list.size === 0) return;
  console.log(`\n${title}:`);
  for (const [file, lines] of list) console.log(`\n${file}\n${lines.map((line) => `  ${line}`).join("\n")}`);
}

function parse(file) {
  const code = readFileSync(file, "utf8");
  const { program, comments, errors } = parseSync(file, code);
  if (errors.length > 0) throw new Error(`${file}: ${errors[0].message}`);
  return { code, program, comments };
}

function readRows(file) {
  const wrong = (line) => isIn(folder, file) && note(wrongRows, file, line);
  const read = (node) => {
    const row = node.type === "ArrayExpression" && node.elements.map((element) => element?.value);
    if (!row || row.some((text) => typeof text !== "string")) return eachChild(node, read);
    const fault = rowFault(row);
    if (fault) wrong(`${JSON.stringify(row)}: ${fault}`);
    const [arabic, ...translations] = row;
    const known = rows.get(arabic);
    if (!known) rows.set(arabic, { file, translations: translations.join(" / "), families: [familyOf(file)] });
    else if (known.file === file) wrong(`${JSON.stringify(arabic)} stands here twice`);
    else if (known.translations !== translations.join(" / "))
      wrong(
        `${JSON.stringify(arabic)} is "${translations.join(" / ")}" here and "${known.translations}" in ${known.file}`,
      );
    else known.families.push(familyOf(file));
  };
  read(parse(file).program);
}

function rowFault(row) {
  const [arabic, ...translations] = row;
  const values = (text) => text.split("{}").length - 1;
  if (row.length !== 3) return "a row is Arabic, English, Turkish";
  if (row.some((text) => text.trim() !== text)) return "spaces around a text";
  if (translations.includes("")) return "a translation is missing";
  if (translations.some((text) => values(text) !== values(arabic))) return "not the same number of {}";
  if (values(arabic) > 3) return "more than three {}";
  if (values(arabic) > 0 && arabic.replaceAll("{}", "").trim().length < 2) return "too little text around the {}";
}

/** Every Arabic text of a file as the page will show it. */
function readTexts(file) {
  const { code, program, comments } = parse(file);
  const texts = [];
  const leftOut = new Set();
  for (const comment of comments) {
    if (/^\s*nothing here is translated:/.test(comment.value)) return [];
    if (/^\s*not translated:/.test(comment.value))
      leftOut.add(comment.end + /^[\s}]*/.exec(code.slice(comment.end))[0].length);
  }

  const take = (text) => {
    if (ARABIC_LETTER.test(text)) texts.push(text.trim());
  };
  const visit = (node) => {
    if (leftOut.has(node.start) || node.type === "TSLiteralType" || isMarkedUntranslated(node)) return;
    if (node.type === "JSXText") return take(node.value.trim().replace(/\s*\n\s*/g, " "));
    if (/^JSX(Element|Fragment)$/.test(node.type) && !isServersTask(file)) noteSplitText(node);
    if (isText(node)) {
      const values = [];
      take(textOf(node, values));
      return values.forEach(visit);
    }
    eachChild(node, (child) => {
      if (!(isText(child) && isOnlyCompared(node, child))) visit(child);
    });
  };
  /** `{count} رسائل` becomes two text nodes, which no template can match. */
  const noteSplitText = ({ children }) => {
    children.forEach((child, index) => {
      if (child.type !== "JSXText" || !ARABIC_LETTER.test(child.value)) return;
      const first = /^[^\S\n]*\S/.test(child.value) && isValue(children[index - 1]) ? children[index - 1] : child;
      const last = /\S[^\S\n]*$/.test(child.value) && isValue(children[index + 1]) ? children[index + 1] : child;
      if (first !== last) note(splitTexts, file, code.slice(first.start, last.end).trim());
    });
  };
  program.body.forEach(visit);
  return texts;
}

function isText(node) {
  return (
    (node.type === "Literal" && typeof node.value === "string") ||
    node.type === "TemplateLiteral" ||
    (node.type === "BinaryExpression" && node.operator === "+")
  );
}

/** The text with `{}` for its values, which are collected: they may hold texts of their own. */
function textOf(node, values) {
  if (node.type === "Literal" && typeof node.value === "string") return node.value;
  if (node.type === "BinaryExpression" && node.operator === "+")
    return textOf(node.left, values) + textOf(node.right, values);
  if (node.type !== "TemplateLiteral") {
    values.push(node);
    return "{}";
  }
  values.push(...node.expressions);
  return node.quasis.map((part) => part.value.cooked).join("{}");
}

function isOnlyCompared(parent, child) {
  if (parent.type === "BinaryExpression") return COMPARISONS.has(parent.operator);
  if (parent.type === "SwitchCase") return parent.test === child;
  if (parent.type !== "CallExpression" || parent.callee.type !== "MemberExpression") return false;
  return parent.callee.object !== child && ONLY_COMPARED.has(parent.callee.property.name);
}

function isMarkedUntranslated(node) {
  if (node.type !== "JSXElement") return false;
  return node.openingElement.attributes.some(({ name, argument }) =>
    argument
      ? argument.callee?.name === "noI18n" && argument.arguments[0]?.value === true
      : name.name === "data-no-i18n",
  );
}

function isValue(child) {
  const type = child?.type === "JSXExpressionContainer" && child.expression.type;
  return ["Identifier", "MemberExpression", "CallExpression", "ChainExpression", "TemplateLiteral"].includes(type);
}

function eachChild(node, run) {
  for (const value of Object.values(node))
    for (const child of Array.isArray(value) ? value : [value]) if (typeof child?.type === "string") run(child);
}
