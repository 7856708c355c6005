/*
 * Draws the start page, from which something to watch is chosen by link, file, room, history or
 * source. The sections meet in the stores of useScreen: choices go to watching, while the link
 * text and the request to focus its field lie in wishes. That is how a tile in Ways reaches
 * LinkField without holding a reference to it: it sets asksForLink, and the field takes the focus
 * and lowers the flag again. What was watched last comes from shelf, which is loaded on arrival
 * and whenever the page becomes visible again.
 */
import { ClipboardPaste, Heart, History, Link, ListVideo, Play, Settings, Smartphone, X } from "lucide-react";
import { type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { notify } from "../../state/app";
import { PageHeader } from "../../ui/bars";
import { IconButton, Pill } from "../../ui/buttons";
import { FilePicker } from "../../ui/FilePicker";
import { Actions } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note, Section } from "../../ui/rows";
import { WatchLibraryRow } from "../library/WatchLibraryRow";
import { listWatchProviders } from "../links/providers";
import { ModeTag, SyncMark } from "../links/SyncMark";
import { FilmsOnTheirWay } from "../rooms/FilmsOnTheirWay";
import { InRoom } from "../rooms/InRoom";
import { useScreen } from "./screen";
import type { WatchPage } from "./state";
import "./HomePage.css";

/**
 * Some extensions stand beside the wildcards because a system that knows no MIME type for such a
 * file would otherwise hide it in the picker. Subtitles (.srt, .vtt) are text, so none of the
 * three wildcards covers them.
 */
const FILES = "image/*,video/*,audio/*,.mkv,.flac,.opus,.heic,.avif,.srt,.vtt";
const RECENT = 4;
const SOURCES = 8;

/** The ways to something to watch: a link, six tiles, and what was watched last. */
export function HomePage() {
  const { watching, together, shelf, wishes } = useScreen();
  const error = useStore(watching, ({ error }) => error);
  const isPrivate = useStore(wishes, ({ isPrivate }) => isPrivate);
  // What onVisibility returns is handed to React as the cleanup of this effect, so it has to stay
  // the returned value. Going out of sight loads nothing.
  useEffect(() => {
    void shelf.load();
    // Meanwhile another phone may have gone on with a film.
    return device.page.onVisibility((isVisible) => isVisible && void shelf.load());
  }, [shelf]);
  // Gives a handler and does not navigate by itself, so go("history") can be called while
  // rendering and acts only on the press.
  const go = (page: WatchPage) => () => watching.change({ type: "go", page });
  return (
    <div className="zv-page wp-home">
      <PageHeader
        title={<span {...noI18n(true)}>ZORVA WATCH</span>}
        subtitle="شاهد الصور والفيديوهات من أي تطبيق بمفردك أو مع أصدقائك"
        end={<IconButton label="إعدادات المشاهدة" icon={<Settings />} onClick={go("settings")} />}
      />
      <InRoom together={together} />
      <LinkField />
      {error && <Note tone="error">{error}</Note>}
      <FilmsOnTheirWay together={together} />
      <Ways go={go} />
      <Section
        title="المصادر المدعومة"
        end={<MoreLink onClick={go("sources")} />}
        hint="لكل مصدر حالة دعم حقيقية: بعضها يُشغَّل هنا بالكامل وبعضها يُفتح في تطبيقه."
      >
        <Sources />
      </Section>
      <Recent end={<MoreLink onClick={go("history")} />} />
      {isPrivate && <Note>وضع المشاهدة الخاصة مفعّل: لا يُحفظ شيء في السجل.</Note>}
    </div>
  );
}

function MoreLink({ onClick }: { onClick(): void }) {
  return (
    <button type="button" className="zv-link" onClick={onClick}>
      عرض الكل
    </button>
  );
}

/**
 * Finds an https address inside other text, in upper or lower case; white space, angle brackets
 * and quotes end it. Without the g flag, exec keeps no position between calls and starts from the
 * beginning each time.
 */
const LINK = /https:\/\/[^\s<>"']+/i;

function LinkField() {
  const { watching, wishes, wish } = useScreen();
  const { link, asksForLink } = useStore(wishes, ({ link, asksForLink }) => ({ link, asksForLink }));
  const busy = useStore(watching, ({ busy }) => busy);
  const field = useRef<HTMLInputElement>(null);
  // Runs before the browser paints, so the field has its focus at once. The flag must be lowered
  // afterwards: if it stayed true, a second request would change nothing and this effect would not
  // run again. A request made before the field is mounted is met when it mounts.
  useLayoutEffect(() => {
    if (!asksForLink) return;
    field.current?.focus();
    wish({ asksForLink: false });
  }, [asksForLink, wish]);

  // The text comes as an argument because paste calls this right after its wish, when the link of
  // this render is still the old one. Blank text only moves the focus. The field is emptied only
  // if open succeeds, so a link that failed stays there to be corrected.
  async function play(text: string) {
    if (!text.trim()) return field.current?.focus();
    if (await watching.open(text)) wish({ link: "" });
  }

  // Reading fails where permission is refused or the browser has no clipboard to read; both end in
  // the catch, and the field keeps its text.
  async function paste() {
    let text: string;
    try {
      text = (await navigator.clipboard.readText()).trim();
    } catch {
      return notify("لم يسمح الجهاز بقراءة الحافظة. الصق الرابط يدوياً في الخانة.", "bad");
    }
    if (!text) return notify("الحافظة فارغة.", "bad");
    // Without a match exec gives null, and the empty array turns that into an undefined found. A
    // message with an address in its middle leaves just the address in the field and plays it; a
    // bare "hello" is put there as it is, with a notice, and nothing plays.
    const [found] = LINK.exec(text) ?? [];
    wish({ link: found ?? text });
    if (found) await play(found);
    else notify("لم نجد رابطاً في الحافظة.", "bad");
  }

  return (
    <form
      className="wp-link"
      onSubmit={(event) => {
        // The browser would otherwise send the form and load the page anew. Enter and the main
        // button both arrive here.
        event.preventDefault();
        void play(link);
      }}
    >
      <label className="zv-search">
        <Link aria-hidden="true" />
        <input
          ref={field}
          type="text"
          inputMode="url"
          enterKeyHint="go"
          autoCapitalize="none"
          autoCorrect="off"
          autoComplete="off"
          spellCheck={false}
          placeholder="الصق رابط الوسائط هنا…"
          aria-label="رابط الوسائط"
          dir={link ? "ltr" : undefined}
          value={link}
          onChange={({ target }) => wish({ link: target.value })}
        />
        {link && <IconButton label="مسح الرابط" icon={<X />} onClick={() => wish({ link: "", asksForLink: true })} />}
      </label>
      <Actions>
        <Pill kind="main" type="submit" icon={<Play />} disabled={busy}>
          تشغيل الآن
        </Pill>
        <Pill className="is-paste" icon={<ClipboardPaste />} onClick={() => void paste()}>
          الصق الرابط
        </Pill>
      </Actions>
    </form>
  );
}

interface WayProps {
  icon: ReactNode;
  title: string;
  line: string;
  onClick(): void;
}

function Way({ icon, title, line, onClick }: WayProps) {
  return (
    <button type="button" className="wp-way" onClick={onClick}>
      <span className="wp-way-ico zv-lean">{icon}</span>
      <b>{title}</b>
      <small>{line}</small>
    </button>
  );
}

/**
 * Three tiles lead to a page by go. The room tile changes the tab instead and passes through
 * withAccount first, the file tile opens the picker through the function it is given, and the link
 * tile stays here: it empties the field and asks for its focus.
 */
function Ways({ go }: { go(page: WatchPage): () => void }) {
  const { watching, wish, withAccount } = useScreen();
  return (
    <div className="wp-ways">
      <Way
        icon={<SyncMark sync="full" />}
        title="مشاهدة جماعية"
        line="غرفة مع أصدقائك"
        onClick={() => withAccount(() => watching.change({ type: "tab", tab: "room" }))}
      />
      <FilePicker multiple accept={FILES} label="من الجهاز" onFiles={(files) => void watching.pickFiles(files)}>
        {(open) => <Way icon={<Smartphone />} title="من الجهاز" line="صورة أو فيديو أو صوت" onClick={open} />}
      </FilePicker>
      <Way
        icon={<Link />}
        title="رابط جديد"
        line="ابدأ برابط آخر"
        onClick={() => wish({ link: "", asksForLink: true })}
      />
      <Way icon={<History />} title="سجل المشاهدة" line="تابع من حيث توقفت" onClick={go("history")} />
      <Way icon={<Heart />} title="المفضلة" line="ما حفظته للمشاهدة" onClick={go("favorites")} />
      <Way icon={<ListVideo />} title="قوائم التشغيل" line="شاهد لاحقاً وقوائمك" onClick={go("lists")} />
    </div>
  );
}

/**
 * One Arabic letter is enough for a name to count as Arabic, even if the rest is Latin. Names
 * without one are marked by noI18n.
 */
const ARABIC = /[\u0600-\u06ff]/;

function Sources() {
  // The filter must come before the cut. Of ten sources with three unplayable ones among the first
  // eight, this order shows seven; the other would show five.
  const shown = listWatchProviders()
    .filter(({ playable }) => playable)
    .slice(0, SOURCES);
  return (
    <div className="wp-tags">
      {shown.map(({ id, name, mode }) => (
        <ModeTag key={id} mode={mode}>
          <span {...noI18n(!ARABIC.test(name))}>{name}</span>
        </ModeTag>
      ))}
    </div>
  );
}

function Recent({ end }: { end: ReactNode }) {
  const { watching, shelf } = useScreen();
  // Until there is an answer the list counts as empty, and the whole section, heading included, is
  // left out.
  const { answer: recent = [] } = useStore(shelf.recent);
  if (recent.length === 0) return null;
  return (
    <Section title="آخر المشاهدات" end={end}>
      <div className="zv-group">
        {recent.slice(0, RECENT).map((entry) => (
          <WatchLibraryRow key={entry.url} item={entry} onOpen={() => void watching.openEntry(entry)} />
        ))}
      </div>
    </Section>
  );
}
