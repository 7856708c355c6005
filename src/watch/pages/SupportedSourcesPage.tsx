/*
 * Lists every provider from listWatchProviders with how it plays, its support text and a tag while
 * it is unverified. Streams adds a last row that depends on this device and not on a provider.
 * Both go through Source, so the rows look alike.
 */
import type { ReactNode } from "react";
import { PageHeader } from "../../ui/bars";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { playerEngines } from "../links/caps";
import { listWatchProviders, type WatchMode } from "../links/providers";
import { ModeTag } from "../links/SyncMark";
import "./SupportedSourcesPage.css";

/**
 * Being a Record over WatchMode, it stops compiling when a mode is added without a label.
 */
const MODE_LABELS: Record<WatchMode, string> = {
  native: "تشغيل كامل في زورفا",
  "sync-embed": "مشغل رسمي + مزامنة",
  embed: "مشغل رسمي، تشغيل مستقل",
  preview: "بطاقة + فتح في المصدر",
};
/**
 * Tells Arabic names from Latin ones, and has no g flag, so repeated tests don't depend on each
 * other.
 */
const ARABIC = /[\u0600-\u06ff]/;

/** How each source really plays here. */
export function SupportedSourcesPage() {
  return (
    <div className="zv-page">
      <PageHeader title="المصادر المدعومة" subtitle="حالة الدعم الفعلية لكل مصدر" />
      <Note>هذه حالة الدعم الفعلية. لا نخفي ما لا يعمل، ولا نتجاوز تسجيل الدخول أو الحماية أو المحتوى الخاص.</Note>
      <div className="zv-group">
        {listWatchProviders().map(({ id, name, mode, verified, support }) => (
          <Source key={id} name={name} mode={mode} label={MODE_LABELS[mode]} isNew={!verified} text={support} />
        ))}
        <Streams />
      </div>
      <Note>«تجريبي» يعني أن التضمين صحيح برمجياً لكنه لم يُجرَّب على هاتف حقيقي بعد.</Note>
    </div>
  );
}

/** What only the phone's own player knows. */
function Streams() {
  // Not a provider's name but the formats that need the native engine, so the row is written by
  // hand here.
  const name = "HLS / DASH / MKV / TS";
  // With the engine present the row is "native" and marked as new; without it the same formats are
  // shown as "preview".
  return playerEngines.media3 ? (
    <Source
      name={name}
      mode="native"
      label="مشغل Media3"
      isNew
      text="تُفتح هذه الروابط في مشغل Media3 الأصلي بملء الشاشة، والتشغيل مستقل على كل هاتف. لم يُجرَّب على هاتف حقيقي بعد."
    />
  ) : (
    <Source
      name={name}
      mode="preview"
      label="غير متاح هنا"
      text="يعمل داخل تطبيق أندرويد فقط. في غيره تُفتح هذه الروابط في المصدر."
    />
  );
}

interface SourceProps {
  name: string;
  mode: WatchMode;
  label: ReactNode;
  /** its embedding has yet to be tried on a real phone */
  isNew?: boolean;
  text: string;
}

/**
 * A name without Arabic letters, such as "HLS / DASH / MKV / TS", passes true to noI18n, and an
 * Arabic name passes false.
 */
function Source({ name, mode, label, isNew, text }: SourceProps) {
  return (
    <div className="wp-source">
      <b {...noI18n(!ARABIC.test(name))}>{name}</b>
      <div>
        <ModeTag mode={mode}>
          <span>{label}</span>
        </ModeTag>
        {isNew && <span className="wp-tag zv-lean is-new">تجريبي</span>}
      </div>
      <p>{text}</p>
    </div>
  );
}
