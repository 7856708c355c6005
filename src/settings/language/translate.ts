/*
 * Sends a text to the server with its target; Arabic read in the Arabic interface becomes English.
 */
import { api } from "../../core/app";
import { languageBase, translationTarget } from "./language";

/** Translates what a person wrote. */
export async function translateText(text: string, lang = languageBase()): Promise<string> {
  const answer = await api<{ text: string }>("/ai/translate", { text, to: translationTarget(text, lang) });
  return answer.text;
}
