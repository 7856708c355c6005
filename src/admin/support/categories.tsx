/*
 * Holds the categories of simple tickets and looks up a label or icon by category id.
 */
import { CircleEllipsis, Flag, KeyRound, Lightbulb, Wrench } from "lucide-react";
import type { ReactNode } from "react";

interface Category {
  id: string;
  label: string;
  hint: string;
  icon: ReactNode;
}

/**
 * Kept apart because it is both the last choice in the list and the fallback of the lookup.
 */
const OTHER: Category = { id: "other", label: "أخرى", hint: "أي موضوع غير مذكور", icon: <CircleEllipsis /> };

/** What a simple ticket may be about. */
export const categories: readonly Category[] = [
  { id: "technical", label: "مشكلة تقنية", hint: "خلل في التطبيق أو لا يعمل كما ينبغي", icon: <Wrench /> },
  { id: "account", label: "الحساب والدخول", hint: "تسجيل الدخول، الملف الشخصي، الحظر", icon: <KeyRound /> },
  { id: "report", label: "إبلاغ أو شكوى", hint: "سلوك مسيء أو محتوى مخالف", icon: <Flag /> },
  { id: "suggestion", label: "اقتراح", hint: "فكرة لتحسين زورفا", icon: <Lightbulb /> },
  OTHER,
];

/** Kinds of formal tickets that are no category count as "other". */
const categoryOf = (id: string | undefined) => categories.find((category) => category.id === id) ?? OTHER;

/**
 * An id without an entry, such as "payment", gives the label of "other", and so does undefined;
 * callers need no check of their own.
 */
export const categoryLabel = (id: string | undefined): string => categoryOf(id).label;
export const categoryIcon = (id: string | undefined): ReactNode => categoryOf(id).icon;
