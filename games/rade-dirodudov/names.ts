/*
 * Holds the Arabic labels for the three difficulties and for the words, keyed by the ids that the
 * rules work with.
 */
import type { Difficulty } from "./round";

/** The Arabic names of what a match talks about. */
export const CATEGORIES: Record<Difficulty, string> = {
  easy: "أشياء يومية",
  medium: "أشياء متشابهة",
  hard: "أشياء معقدة",
};

/**
 * A key must equal the word's id exactly, hyphen included; the Arabic text is for display and
 * takes no part in comparing guesses.
 */
export const WORDS = new Map([
  ["tree", "شجرة"],
  ["flower", "زهرة"],
  ["bush", "شجيرة"],
  ["car", "سيارة"],
  ["house", "بيت"],
  ["fish", "سمكة"],
  ["chair", "كرسي"],
  ["sun", "شمس"],
  ["umbrella", "مظلة مطر"],
  ["parasol", "مظلة شمس"],
  ["tent", "خيمة"],
  ["guitar", "غيتار"],
  ["violin", "كمان"],
  ["cello", "تشيلو"],
  ["grand-piano", "بيانو كبير بذيل"],
  ["upright-piano", "بيانو قائم"],
  ["organ", "أرغن بأنابيب"],
  ["sailboat", "قارب شراعي"],
  ["catamaran", "قارب بهيكلين"],
  ["canoe", "زورق تجديف"],
]);
