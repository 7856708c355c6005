/*
 * Draws the settings for storage, photo uploads, automatic downloads and calls. The storage
 * figures and the clearing come from useStorageUse, which reports its outcome through onNotify;
 * the rest is read with usePrefs and saved with updatePrefs on each tap. DownloadGroup appears
 * twice, for mobile data and for Wi-Fi, and knows nothing of preferences: it hands a whole new map
 * to its parent, which stores it in the matching field.
 */
import { Database, Eraser, PhoneCall } from "lucide-react";
import { Choices, Group, Note, Row, Section } from "../../ui/rows";
import { formatSize } from "../language/format";
import { LEVELS, NOISE } from "../media/callChoices";
import { UPLOAD_QUALITIES } from "../media/choices";
import { UPLOAD_QUALITY_TEXT } from "../media/uploadTexts";
import { updatePrefs, usePrefs } from "../prefs/prefs";
import type { Downloads } from "../prefs/rules";
import { AUTO_DOWNLOAD_KINDS } from "./choices";
import { useStorageUse } from "./storageUse";

/**
 * Built once when the module loads. The order shown is that of UPLOAD_QUALITIES, while the texts
 * are looked up by id, so reordering the texts changes nothing on the page.
 */
const uploadChoices = UPLOAD_QUALITIES.map((id) => ({ id, ...UPLOAD_QUALITY_TEXT[id] }));

export function StorageSettings({ onNotify }: { onNotify(text: string): void }) {
  // dlMobile and dlWifi are separate maps, so a change for one connection leaves the other alone.
  const { uploadQuality, dlMobile, dlWifi, dataSaverCalls, callQuality, screenQuality, noise } = usePrefs();
  // use is undefined until the first measurement ends and stays so where no estimate can be had;
  // the row then shows a dash. A quota of 0 stands for one that wasn't reported, so the hint
  // leaves the total out. clearing disables the clear row for as long as a run lasts.
  const { use, clearing, clear } = useStorageUse(onNotify);
  return (
    <>
      <Group>
        <Row
          icon={<Database />}
          title={use ? formatSize(use.usage) : "—"}
          hint={
            use && use.quota > 0
              ? `مستخدمة من ${formatSize(use.quota)} المتاحة للتطبيق`
              : "المساحة التي يستخدمها التطبيق على هذا الجهاز"
          }
        />
        <Row icon={<Eraser />} title="مسح المؤقت" disabled={clearing} chevron={false} onClick={clear} />
      </Group>
      <Section
        title="جودة رفع الصور"
        hint="الأصلية ترسل الصورة بنفس ملفها دون ضغط، وبقية الدرجات تصغّر الصور الكبيرة (JPEG) فقط. الفيديو والملفات تُرسل كما هي دائماً."
      >
        <Choices
          label="جودة رفع الصور"
          options={uploadChoices}
          value={uploadQuality}
          onChange={(id) => updatePrefs({ uploadQuality: id })}
        />
      </Section>
      <DownloadGroup
        title="التحميل التلقائي عبر بيانات الجوال"
        downloads={dlMobile}
        onChange={(map) => updatePrefs({ dlMobile: map })}
      />
      <DownloadGroup
        title="التحميل التلقائي عبر Wi-Fi"
        downloads={dlWifi}
        onChange={(map) => updatePrefs({ dlWifi: map })}
      />
      <Note>الملفات الأكبر من ١٢ م.ب لا تُحمّل تلقائياً؛ تنزل عند الضغط عليها.</Note>
      <Group title="المكالمات">
        <Row
          icon={<PhoneCall />}
          title="توفير البيانات في المكالمات"
          hint="يخفّض دقة وسرعة فيديو المكالمة لتقليل الاستهلاك"
          checked={dataSaverCalls}
          onClick={() => updatePrefs({ dataSaverCalls: !dataSaverCalls })}
        />
      </Group>
      <Section
        title="جودة فيديو المكالمة"
        hint="التلقائي يختار ما يناسب هاتفك، ثم يخفّض الصورة وحده عند ضعف الشبكة ويرفعها عند تحسّنها. الدقة الأعلى تستهلك بيانات وبطارية أكثر."
      >
        <Choices
          label="جودة فيديو المكالمة"
          options={LEVELS}
          value={callQuality}
          onChange={(id) => updatePrefs({ callQuality: id })}
        />
      </Section>
      <Section
        title="جودة مشاركة الشاشة"
        hint="الشاشة المشارَكة تبقى واضحة للقراءة: عند ضعف الشبكة تقلّ عدد اللقطات لا وضوحها."
      >
        <Choices
          label="جودة مشاركة الشاشة"
          options={LEVELS}
          value={screenQuality}
          onChange={(id) => updatePrefs({ screenQuality: id })}
        />
      </Section>
      <Section title="عزل الضوضاء" hint="يُطبَّق على المكالمات والتسجيلات الصوتية. يبدأ من المكالمة أو التسجيل التالي.">
        <Choices label="عزل الضوضاء" options={NOISE} value={noise} onChange={(id) => updatePrefs({ noise: id })} />
      </Section>
    </>
  );
}

interface DownloadGroupProps {
  title: string;
  /**
   * Whether each media kind downloads by itself; the group reads it and never changes it.
   */
  downloads: Downloads;
  /**
   * Gets the complete map, including the kinds that weren't tapped.
   */
  onChange(downloads: Downloads): void;
}

/**
 * A tap copies the map and flips one kind, so the object held by the preferences isn't mutated.
 * With image on and video off, tapping video passes on a new map with both on and the other kinds
 * unchanged.
 */
function DownloadGroup({ title, downloads, onChange }: DownloadGroupProps) {
  return (
    <Group title={title}>
      {AUTO_DOWNLOAD_KINDS.map(([kind, name, Icon]) => (
        <Row
          key={kind}
          icon={<Icon />}
          title={name}
          checked={downloads[kind]}
          onClick={() => onChange({ ...downloads, [kind]: !downloads[kind] })}
        />
      ))}
    </Group>
  );
}
