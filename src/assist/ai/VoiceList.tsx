/*
 * Lets the person choose which of the device's voices reads replies, listing those of the app's
 * language first. The automatic choice has an empty value, and its label names the voice that
 * would be picked now.
 */
import { useStore } from "../../core/store";
import { languageBase } from "../../settings/language/language";
import { Select } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { speaker } from "./app";
import { pickBestVoice, speaksLanguage } from "./speech";

/** Whose voice reads the replies. */
export function VoiceList() {
  const { voices, chosen } = useStore(speaker);
  if (voices.length === 0) return null;
  const language = languageBase();
  const best = pickBestVoice(voices, language)?.name ?? "صوت النظام";
  const own = voices.filter((voice) => speaksLanguage(voice, language));
  const others = voices.filter((voice) => !own.includes(voice));
  // A stored choice may name a voice that isn't in the list. The select then shows the automatic
  // option, without overwriting what was chosen.
  const isKnown = voices.some(({ voiceURI }) => voiceURI === chosen);
  return (
    <Select label="الصوت" value={isKnown ? chosen : ""} onChange={({ target }) => speaker.choose(target.value)}>
      <option value="" data-tpl="">{`تلقائي: أفضل صوت (${best})`}</option>
      {[...own, ...others].map(({ voiceURI, name, lang }) => (
        <option key={voiceURI} value={voiceURI} {...noI18n(true)}>
          {`${name} (${lang})`}
        </option>
      ))}
    </Select>
  );
}
