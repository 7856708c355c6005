import { searchOf } from "../../core/searchText";
import { formatDate } from "../../settings/language/format";

export type AppKind = "app" | "game";

/** One app as the server lists it. */
export interface MarketApp {
  id: string;
  name: string;
  kind: AppKind;
  /** in its publisher's own words */
  category: string;
  description: string;
  store: "official" | "community";
  publisher?: { name: string };
  version?: string;
  package?: string;
  size: number;
  downloads: number;
  sha256?: string;
  hasIcon: boolean;
  updatedAt: number | string;
  /** "restricted": only those whom the staff let */
  access: "public" | "restricted";
  review: "pending" | "approved" | "rejected";
  /** what the reviewer told the publisher */
  reviewNote?: string;
  /** on show when "published" */
  state: string;
}

export interface MarketBan {
  /** from "download" alone one may still look around */
  scope: "all" | "download";
  reason?: string;
}

export interface MarketCatalog {
  official: MarketApp[];
  community: MarketApp[];
  mine: MarketApp[];
  ban: MarketBan | null;
  manage: boolean;
  communityOpen: boolean;
  categories: string[];
}

export const KIND_LABELS: Record<AppKind, string> = { app: "تطبيق", game: "لعبة" };

export const REVIEW_LABELS: Record<MarketApp["review"], string> = {
  pending: "بانتظار المراجعة",
  approved: "مقبول",
  rejected: "مرفوض",
};

export function marketAppStateLabel({ review, state }: Pick<MarketApp, "review" | "state">): string {
  if (review !== "approved") return REVIEW_LABELS[review];
  return state === "published" ? "منشور" : "مسحوب من العرض";
}

const CATEGORIES = ["أدوات", "تواصل", "ترفيه", "تعليم", "إنتاجية", "أكشن", "ألغاز", "سباق", "رياضة"];

const different = (names: readonly string[]) => [...new Set(names.map((name) => name.trim()).filter(Boolean))];

/** The others are in words of their publisher's own, which nobody translates. */
export const isFixedCategory = (category: string): boolean => CATEGORIES.includes(category.trim());

/** What a publisher may choose from. */
export const marketCategories = (added: readonly string[]): string[] => different([...CATEGORIES, ...added]);

/** What the apps of a store are about. */
export const categoriesOf = (apps: readonly MarketApp[]): string[] => different(apps.map(({ category }) => category));

export interface MarketFilter {
  kind: AppKind | "all";
  /** empty for any */
  category: string;
  query: string;
}

const appsLike = searchOf(({ name, description, category, publisher }: MarketApp) =>
  [name, description, category, publisher?.name].join(" "),
);

export function filterMarketApps(apps: readonly MarketApp[], filter: Partial<MarketFilter>): MarketApp[] {
  const { kind = "all", category = "", query = "" } = filter;
  const isFound = appsLike(query);
  return apps.filter((app) => {
    if (kind !== "all" && app.kind !== kind) return false;
    return (!category || app.category.trim() === category) && isFound(app);
  });
}

/** The query of an address; what is empty stays out. */
export const marketQuery = (fields: Record<string, string>): string =>
  Object.entries(fields)
    .filter(([, value]) => value !== "")
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join("&");

export const marketDate = (time: number): string =>
  formatDate(time, { month: "short", day: "numeric", hour: "2-digit", minute: "2-digit" });

/** What keeps somebody from downloading. */
export const banNotice = ({ scope }: MarketBan): string =>
  scope === "all" ? "تم حظرك من المتجر." : "تم حظرك من التنزيل من المتجر.";

const MAX_BYTES = 60 * 1024 * 1024;
const PACKAGE_NAME = /^[a-z][a-z0-9_]*(\.[a-z0-9_]+)+$/;

/** Why an app can't be handed in yet; nothing when it can. */
export function validateApkUpload({ name, pkg, file }: { name: string; pkg: string; file: File | undefined }): string {
  if (!name.trim()) return "اكتب اسم التطبيق.";
  if (pkg.trim() && !PACKAGE_NAME.test(pkg.trim().toLowerCase())) return "اسم الحزمة غير صالح (مثال: com.example.app).";
  if (!file) return "اختر ملف APK.";
  if (!/\.apk$/i.test(file.name)) return "الملف يجب أن يكون APK.";
  return file.size > MAX_BYTES ? "ملف APK أكبر من 60MB." : "";
}
