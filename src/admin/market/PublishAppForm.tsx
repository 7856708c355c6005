/*
 * Collects what describes an app, together with its package file and an optional icon, and sends
 * them in two uploads. `UploadDialog` drives it: it calls `check` first and then `send`, shows the
 * progress, and puts up the error if `send` rejects. The package has to go first, because its
 * answer holds the id the icon is filed under. `onDone` is called once the package is up, whatever
 * became of the icon.
 */
import { ImagePlus } from "lucide-react";
import { useState } from "react";
import { errorText } from "../../core/errors/text";
import { ChoiceBar, Select } from "../../ui/choosing";
import { Field, TextArea } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { FileField } from "../kit/FileField";
import { KIND_CHOICES, PackageFields, PackageFile, PICTURES, useTyped } from "./form";
import { type AppKind, isFixedCategory, marketQuery, validateApkUpload } from "./market";
import { UploadDialog } from "./UploadDialog";
import { uploadFileWithProgress } from "./upload";

/** chosen to write a category of one's own */
const CUSTOM = "__custom";
/**
 * The keys are the names given to `field(...)` below, so a new text field needs an entry here as
 * well.
 */
const NOTHING_TYPED = { name: "", category: "", ownCategory: "", version: "", pkg: "", description: "" };
/**
 * Stands in when a failure brings no text of its own, or when the answer has no id.
 */
const FAILED = "فشل الرفع.";

interface PublishAppFormProps {
  categories: readonly string[];
  onClose(): void;
  /** `iconError`: why the app went up without its icon */
  onDone(iconError: string): void;
}

/** Hands an app in to be reviewed. */
export function PublishAppForm({ categories, onClose, onDone }: PublishAppFormProps) {
  const { typed, field } = useTyped(NOTHING_TYPED);
  const [kind, setKind] = useState<AppKind>("app");
  const [file, setFile] = useState<File>();
  const [icon, setIcon] = useState<File>();

  async function send(onProgress: (part: number) => void): Promise<void> {
    // `check` gets the same file beforehand. This line also narrows the type for the upload below.
    if (!file) return;
    // Values are trimmed here, not while typing: " Com.Foo.App " goes out as "com.foo.app". The
    // marker `CUSTOM` is never sent as a category; with it chosen and " Tools " written, the query
    // gets "Tools".
    const query = marketQuery({
      name: typed.name.trim(),
      package: typed.pkg.trim().toLowerCase(),
      version: typed.version.trim(),
      kind,
      category: (typed.category === CUSTOM ? typed.ownCategory : typed.category).trim(),
      description: typed.description.trim(),
    });
    // A rejection here skips `onDone` and reaches the dialog, which stays open with the fields as
    // they were. The progress shown is that of the package alone.
    const { id } = await uploadFileWithProgress<{ id: string }>(`/market-upload?${query}`, file, onProgress);
    // The icon's failure is passed on as text, not thrown. Thrown, it would leave the dialog open
    // as if nothing had gone up, and a second try would send the whole package again.
    onDone(icon ? await sendIcon(id, icon) : "");
  }

  return (
    <UploadDialog
      title="انشر تطبيقاً أو لعبة"
      button="ارفع للمراجعة"
      check={() => validateApkUpload({ ...typed, file })}
      send={send}
      onClose={onClose}
    >
      <Field label="الاسم" dir="auto" maxLength={60} required {...field("name")} />
      <ChoiceBar label="النوع" value={kind} options={KIND_CHOICES} onChange={setKind} />
      <Select label="الصنف" {...field("category")}>
        <option value="">بدون صنف</option>
        {categories.map((category) => (
          <option key={category} value={category} {...noI18n(!isFixedCategory(category))}>
            {category}
          </option>
        ))}
        <option value={CUSTOM}>صنف آخر (اكتبه)…</option>
      </Select>
      {typed.category === CUSTOM && <Field label="اكتب الصنف" dir="auto" maxLength={30} {...field("ownCategory")} />}
      <PackageFields version="الإصدار (اختياري)" field={field} />
      <TextArea label="الوصف" dir="auto" rows={3} maxLength={800} {...field("description")} />
      <PackageFile label="اختر ملف APK (حتى 60MB)" file={file} onFile={setFile} />
      <FileField
        accept={PICTURES}
        label="أيقونة (اختياري، حتى 400KB)"
        icon={<ImagePlus />}
        file={icon && { name: icon.name }}
        onFile={setIcon}
      />
    </UploadDialog>
  );
}

/** The app is there already: without its icon it still is one. Gives why that didn't go up. */
async function sendIcon(id: string | undefined, icon: File): Promise<string> {
  // Without an id there is nothing to attach the icon to, so this counts as a failed icon and not
  // as a failed app.
  if (!id) return FAILED;
  // Success gives "" and a rejection gives its text, so the promise from the upload is turned into
  // an answer either way.
  return uploadFileWithProgress(`/market-upload?icon=1&id=${id}`, icon).then(
    () => "",
    (reason) => errorText(reason, FAILED),
  );
}
