/*
 * Checks the market's pure functions: finding apps, naming categories and states, checking an
 * upload, building a query and labelling the unknown. Most cases are tables of input and expected
 * result, fed to `it.each`. The Arabic texts are compared whole, so a change of wording in the
 * code fails here too.
 */
import { describe, expect, it } from "vitest";
import { marketEventLabel, personLabel } from "./desk/overview";
import {
  categoriesOf,
  filterMarketApps,
  marketAppStateLabel,
  marketCategories,
  marketQuery,
  validateApkUpload,
} from "./market";
import { testApp } from "./testApp";

/**
 * The first and last share a category but for the spaces around it, and only the first is given a
 * publisher, so that trimming and the search by publisher can be told apart.
 */
const APPS = [
  testApp({ name: "Mawaqit", category: " أدوات ", publisher: { name: "رامي الأسعد" } }),
  testApp({ name: "طاولة", kind: "game", category: "ألغاز", description: "محبوسة وفرنجية" }),
  testApp({ name: "دفتر", category: "أدوات" }),
];

describe("a store", () => {
  it.each([
    [{ query: " mawaqit " }, ["Mawaqit"]],
    [{ query: "رامي" }, ["Mawaqit"]],
    [{ query: "فرنجية", kind: "game" }, ["طاولة"]],
    [{ query: "فرنجية", kind: "app" }, []],
    [{ category: "أدوات", kind: "all" }, ["Mawaqit", "دفتر"]],
  ] as const)("shows for %o: %o", (filter, names) => {
    // Names are compared in order, so this also holds that filtering keeps the order of the list.
    expect(filterMarketApps(APPS, filter).map(({ name }) => name)).toEqual(names);
  });

  it("names each category once", () => {
    // Three apps give two names: " أدوات " is trimmed and then equals the third app's category.
    // The order is that of first appearance.
    expect(categoriesOf(APPS)).toEqual(["أدوات", "ألغاز"]);
    // "رياضة " is trimmed into a name that already closes the fixed list, so it isn't added again;
    // the empty one is dropped, and "صحة" comes last as the only new name.
    expect(marketCategories([" صحة", "رياضة ", ""]).slice(-2)).toEqual(["رياضة", "صحة"]);
  });
});

// The review outranks the state: "published" shows only once the app is approved.
it.each([
  ["pending", "published", "بانتظار المراجعة"],
  ["rejected", "published", "مرفوض"],
  ["approved", "published", "منشور"],
  ["approved", "withdrawn", "مسحوب من العرض"],
] as const)("an app that is %s and %s is called %s", (review, state, label) => {
  expect(marketAppStateLabel({ review, state })).toBe(label);
});

const LIMIT = 60 * 1024 * 1024;
/**
 * Only the name and size are read by the check, so a plain object with these two stands for a
 * `File`.
 */
const file = (name = "a.apk", size = 5) => ({ name, size }) as File;

// The first row lacks a name, a valid package and a file, and the name is what is reported: the
// order of the checks matters. " Com.1Example._app " gets past the package check, as it is trimmed
// and put in lower case, and only its first part must begin with a letter. Exactly 60 MB is
// allowed, one byte more is not.
it.each([
  [{ name: " ", pkg: "1", file: undefined }, "اكتب اسم التطبيق."],
  [{ pkg: "1abc.app", file: undefined }, "اسم الحزمة غير صالح (مثال: com.example.app)."],
  [{ pkg: "abc" }, "اسم الحزمة غير صالح (مثال: com.example.app)."],
  [{ pkg: "abc." }, "اسم الحزمة غير صالح (مثال: com.example.app)."],
  [{ pkg: " Com.1Example._app ", file: undefined }, "اختر ملف APK."],
  [{ file: file("a.zip") }, "الملف يجب أن يكون APK."],
  [{ file: file("a.APK", LIMIT) }, ""],
  [{ file: file("a.apk", LIMIT + 1) }, "ملف APK أكبر من 60MB."],
])("of an app with %o it says «%s»", (part, error) => {
  // `part` is spread last, so `file: undefined` in a row really removes the default file.
  expect(validateApkUpload({ name: "نقلة", pkg: "", file: file(), ...part })).toBe(error);
});

it("leaves what is empty out of an address", () => {
  // The "&" inside the name becomes %26 and can't be taken for the start of another field; the
  // empty version leaves no `version=` behind.
  expect(marketQuery({ name: "أ & ب", version: "", kind: "app" })).toBe("name=%D8%A3%20%26%20%D8%A8&kind=app");
});

// A person not in the list is shown by the first 8 characters of the id, an event without a label
// by its kind unchanged.
it("calls who or what it doesn't know by the code", () => {
  expect(personLabel({}, "4c19ab07-1111")).toBe("4c19ab07");
  expect(marketEventLabel("moved")).toBe("moved");
});
