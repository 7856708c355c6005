/*
 * Collects an app's details and its APK, and uploads them in one request: the details in the
 * address, the file as the body's content. `UploadDialog` is given `check` for what is still
 * lacking and `send` for the upload.
 */
import { useState } from "react";
import { Field } from "../../../ui/fields";
import { Note } from "../../../ui/rows";
import { PackageFields, PackageFile, useTyped } from "../form";
import { marketQuery } from "../market";
import { UploadDialog } from "../UploadDialog";
import { uploadFileWithProgress } from "../upload";

interface OfficialAppUploadFormProps {
  onClose(): void;
  onDone(): void;
}

/** Puts an app into the official store, where nobody sees it before it is published. */
export function OfficialAppUploadForm({ onClose, onDone }: OfficialAppUploadFormProps) {
  const { typed, field } = useTyped({ name: "", category: "", version: "", pkg: "" });
  const [file, setFile] = useState<File>();

  async function send(onProgress: (part: number) => void): Promise<void> {
    // Narrows `file` for the upload below; `check` gives a message for the same case.
    if (!file) return;
    const { name, version, category, pkg } = typed;
    // `marketQuery` leaves out empty values, so the trimming decides what is sent: name " Chess "
    // with version "  " gives only `name=Chess`. `pkg` goes out as `package`, a word that can't
    // name a variable in a module.
    const query = marketQuery({
      name: name.trim(),
      version: version.trim(),
      category: category.trim(),
      package: pkg.trim(),
    });
    await uploadFileWithProgress(`/apps-upload?${query}`, file, onProgress);
    // Reached only after the upload has succeeded; a failure rejects `send` and leaves `onDone`
    // uncalled.
    onDone();
  }

  // An empty text means that nothing is lacking. The name comes first, and one of spaces alone
  // counts as missing.
  const check = () => {
    if (!typed.name.trim()) return "اكتب اسم التطبيق.";
    return file ? "" : "اختر ملف APK.";
  };
  return (
    <UploadDialog title="أضف تطبيقاً للمتجر الرسمي" button="ارفع" check={check} send={send} onClose={onClose}>
      <Field label="الاسم" dir="auto" maxLength={60} required {...field("name")} />
      <Field label="الصنف (اكتب أي صنف)" dir="auto" maxLength={30} {...field("category")} />
      <PackageFields version="الإصدار" field={field} />
      <PackageFile label="اختر ملف APK (حتى 95MB)" file={file} onFile={setFile} />
      <Note>يُضاف غير منشور. افتحه من القائمة لتحدد النوع ومن يستطيع تنزيله ثم انشره.</Note>
    </UploadDialog>
  );
}
