/*
 * Compares files that one picks and lists those with the same content, along with the bytes that
 * the surplus copies take. A choice is first held against the limits; only a press on the button
 * starts the scan, which reads the files through findDuplicateFiles and hashes them with the
 * device. The scan's outcome is tied to the chosen files, and its state decides what stands under
 * the form: progress, a failure or the groups.
 */
import { Files, X } from "lucide-react";
import { useRef, useState } from "react";
import { device } from "../../core/app";
import { noI18n } from "../../ui/noI18n";
import { Aside, Fact } from "../kit/asides";
import { Alert, Busy, Hint, Next, Reading, Results, Step } from "../kit/face";
import { FileButton } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { bringToTop } from "../kit/sight";
import { type Duplicates, findDuplicateFiles, withinDuplicateLimits } from "./duplicates";

/** Finds files of which there is more than one copy. */
export function DuplicateFilesTool() {
  const [files, setFiles] = useState<File[]>([]);
  // A refused choice leaves the list empty, just as no choice does; this tells the two apart.
  const [isTooMuch, setTooMuch] = useState(false);
  const row = useRef<HTMLButtonElement>(null);
  const scan = useOutcome<Duplicates>({ of: [files] });

  function choose(chosen: File[]): void {
    // The limits ask for at least two files, so fewer are let through here: one file is kept and
    // counted while the button stays disabled, and an empty list is how the choice is cleared.
    const isFine = chosen.length < 2 || withinDuplicateLimits(chosen);
    setFiles(isFine ? chosen : []);
    setTooMuch(!isFine);
    bringToTop(row.current);
  }
  // The button goes by the same check that makes findDuplicateFiles throw, so a scan isn't started
  // with a choice that it would refuse.
  return (
    <>
      <Step>
        <Hint>
          بتفحص الملفات اللي بتختارها على هالجهاز بعد ما تطلب الفحص. الأداة بتقارن المحتوى المطابق تماماً، وما بترفع أو
          بتحذف شي.
        </Hint>
        <Hint>الحدّ ٣٢ ملفاً، ١٢ ميغابايت للملف و٦٤ ميغابايت بالمجموع.</Hint>
        <FileButton ref={row} multiple label="اختيار ملفات للمقارنة" icon={<Files />} onFiles={choose} />
        {files.length > 0 && <Fact>{`عدد الملفات المختارة: ${files.length}`}</Fact>}
        {isTooMuch && <Alert>اختيار الملفات أكبر من الحد المسموح.</Alert>}
        <Next
          disabled={!withinDuplicateLimits(files) || scan.is === "busy"}
          onClick={() => scan.run((signal) => findDuplicateFiles(files, signal, device))}
        >
          افحص التكرار
        </Next>
        {(files.length > 0 || isTooMuch) && (
          <Aside icon={<X aria-hidden="true" />} onClick={() => choose([])}>
            امسح الاختيار والنتيجة
          </Aside>
        )}
      </Step>
      <Results>
        {scan.is === "busy" && <Busy>عم أفحص الملفات على الجهاز…</Busy>}
        {scan.is === "failed" && <Alert>ما اكتمل الفحص. ممكن تكون قراءة الملف أو بصمة المحتوى مو متاحة هون.</Alert>}
        {scan.is === "done" && <Groups {...scan.value} />}
      </Results>
    </>
  );
}

/**
 * Files are told apart by their place in the choice, counted from 1, since two may share a name. A
 * file lies in one group at most, so the first one's number also serves as the group's key.
 */
function Groups({ groups, extraBytes }: Duplicates) {
  if (groups.length === 0) return <Reading>ما لقيت ملفات متطابقة ضمن الاختيار.</Reading>;
  return (
    <section className="dt-read" aria-label="نتيجة التكرار">
      <p>
        حجم النسخ الزائدة ضمن الاختيار: <b>{extraBytes}</b> بايت.
      </p>
      {groups.map(({ files }, at) => (
        <div key={files[0]?.index}>
          <h4 data-tpl="">{`مجموعة متطابقة ${at + 1}`}</h4>
          <ul>
            {files.map(({ name, index }) => (
              <li key={index}>
                <bdi {...noI18n(true)}>{name}</bdi> <span data-tpl="">{`(الملف ${index})`}</span>
              </li>
            ))}
          </ul>
        </div>
      ))}
    </section>
  );
}
