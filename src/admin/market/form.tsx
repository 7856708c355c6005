/*
 * Gives the forms about an app their shared parts: the state of typed text, the choices of kind,
 * and the fields for a package. A form calls `useTyped` once with its starting texts and spreads
 * `field("name")` into an input, which ties the input's value and changes to that key.
 * `PackageFields` takes the same `field` and uses it for "version" and "pkg".
 */
import { AppWindow, Gamepad2, PackageCheck, PackagePlus } from "lucide-react";
import { type ReactNode, useState } from "react";
import { Field } from "../../ui/fields";
import { FileField } from "../kit/FileField";
import { type AppKind, KIND_LABELS } from "./market";

// What the forms about an app share.

export const PICTURES = "image/png,image/jpeg,image/webp";
/**
 * Names the files by ending and by MIME type, so a picker that knows only one of the two can still
 * offer an APK.
 */
const PACKAGES = ".apk,application/vnd.android.package-archive";

export const KIND_CHOICES: readonly (readonly [AppKind, string, ReactNode])[] = [
  ["app", KIND_LABELS.app, <AppWindow key="app" size={18} />],
  ["game", KIND_LABELS.game, <Gamepad2 key="game" size={18} />],
];

/** What is typed into a form; `field` gives the input of that name its text. */
export function useTyped<Typed extends Record<string, string>>(start: Typed) {
  // `start` counts only on the first render; a later, different object doesn't replace what was
  // typed.
  const [typed, setTyped] = useState(start);
  const field = (name: keyof Typed) => ({
    value: typed[name],
    // Builds on the newest state and replaces one key, so changes to two fields before a render
    // are both kept. From `{ version: "", pkg: "a.b" }`, typing "1" into the version gives `{
    // version: "1", pkg: "a.b" }`.
    onChange: ({ target }: { target: { value: string } }) => setTyped((now) => ({ ...now, [name]: target.value })),
  });
  return { typed, field, setTyped };
}

interface PackageFieldsProps {
  /** the field of the version */
  version: string;
  /**
   * Asks only for the two keys used here. A form with more fields, such as a name and a category,
   * can pass its own `field`, since that accepts these two names as well.
   */
  field: ReturnType<typeof useTyped<{ version: string; pkg: string }>>["field"];
}

export function PackageFields({ version, field }: PackageFieldsProps) {
  return (
    <div className="zv-pair">
      <Field label={version} dir="ltr" maxLength={30} placeholder="1.0.0" {...field("version")} />
      <Field
        label="اسم الحزمة (اختياري)"
        dir="ltr"
        maxLength={120}
        placeholder="com.example.app"
        autoCapitalize="off"
        {...field("pkg")}
      />
    </div>
  );
}

interface PackageFileProps {
  label: string;
  file: File | undefined;
  onFile(file: File): void;
}

/**
 * `file` is taken out to choose the icon, so it has to be passed on by name; the label and
 * `onFile` go along in the rest.
 */
export function PackageFile({ file, ...field }: PackageFileProps) {
  return <FileField accept={PACKAGES} icon={file ? <PackageCheck /> : <PackagePlus />} file={file} {...field} />;
}
