/*
 * Edits one app in a dialog: its details, icon, publication, access and deletion. Only the text
 * fields, the kind and the delete question are local state; publication and access are read from
 * `app`, so they change on screen when the parent passes a fresh one. The buttons that change the
 * app build their requests with `act`, which adds the app's id and hands over to
 * `runMarketAction`. The icon goes another way, as a file upload with its own `useDeeds`.
 */
import { EyeOff, Globe, ImagePlus, Lock, Upload } from "lucide-react";
import { useState } from "react";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { ChoiceBar } from "../../../ui/choosing";
import { Dialog } from "../../../ui/Dialog";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { SubHeading } from "../../../ui/rows";
import { useDeeds } from "../../kit/deeds";
import { FileField } from "../../kit/FileField";
import { KIND_CHOICES, PICTURES, useTyped } from "../form";
import type { AppKind } from "../market";
import { uploadFileWithProgress } from "../upload";
import { Granted } from "./Granted";
import type { DeskApp, RunMarketAction } from "./overview";

/**
 * `as const` keeps "public" and "restricted" as literal types, so the value that `onChange` hands
 * on is one of the two and not just a string. The icons have keys because they are elements inside
 * arrays.
 */
const ACCESS = [
  ["public", "الجميع", <Globe key="public" size={18} />],
  ["restricted", "أشخاص محددون", <Lock key="restricted" size={18} />],
] as const;

interface MarketAppEditorProps {
  /** as the server has it now */
  app: DeskApp;
  busy: boolean;
  runMarketAction: RunMarketAction;
  notify: Notify;
  onChanged(): Promise<unknown>;
  onClose(): void;
}

/** Everything about one app. */
export function MarketAppEditor({ app, busy, runMarketAction, notify, onChanged, onClose }: MarketAppEditorProps) {
  const { id } = app;
  // `app` gives only the starting values. When it is refreshed after an action, such as a change
  // of access, unsaved text here stays; the details are sent only by their own save button.
  const { typed, field } = useTyped({ name: app.name, category: app.category, description: app.description });
  // Held like the typed text: choosing a kind sends nothing until the details are saved, unlike
  // the access choice, which is sent at once.
  const [kind, setKind] = useState<AppKind>(app.kind);
  // Deleting takes two presses: the first only sets this and brings up the confirming button, the
  // second sends "delete" with `onClose` as what follows.
  const [isDeleting, setDeleting] = useState(false);
  // A separate `busy` from the one in the props: while an icon is uploading, only the icon field
  // is held back by it.
  const icons = useDeeds({ notify, onChanged });
  // Gives back a handler instead of running at once, so it can be put straight into `onClick`.
  // `act("takedown", {}, text)` sends `{ action: "takedown", id }` when pressed; the access bar
  // calls the result itself with a second `()`. `fields` is spread last, so a field named `action`
  // or `id` in it would win.
  const act =
    (action: string, fields: object = {}, success?: string, done?: () => void) =>
    () =>
      runMarketAction({ action, id, ...fields }, success, done);
  // Both must hold. An app that is "published" but "pending" gives false and gets the publish
  // button, which stays disabled until there is a file. That button sends approval together with
  // `was`, the review state shown when it was pressed.
  const isOnShow = app.state === "published" && app.review === "approved";

  return (
    <Dialog title={app.name} titleRaw className="zv-desk" onClose={onClose}>
      <div className="zv-app-editor">
        <Field label="الاسم" dir="auto" maxLength={60} {...field("name")} />
        <ChoiceBar label="النوع" value={kind} options={KIND_CHOICES} onChange={setKind} />
        <Field label="الصنف (اكتب أي صنف)" dir="auto" maxLength={30} {...field("category")} />
        <TextArea label="الوصف" dir="auto" rows={3} maxLength={800} {...field("description")} />
        <Pill mini disabled={busy} onClick={act("meta", { ...typed, kind }, "حُفظت البيانات.")}>
          حفظ البيانات
        </Pill>
        <FileField
          accept={PICTURES}
          label="تغيير الأيقونة"
          icon={<ImagePlus />}
          disabled={icons.busy}
          onFile={(file) =>
            icons.perform({
              // `kind=icon` and the id in the address tell the upload which app's picture this is.
              // No progress callback is passed, unlike the upload of a package.
              run: () => uploadFileWithProgress(`/apps-upload?kind=icon&id=${id}`, file),
              success: "حُدّثت الأيقونة.",
              failure: "فشل الرفع.",
            })
          }
        />

        <SubHeading>النشر</SubHeading>
        {isOnShow ? (
          <Pill icon={<EyeOff />} disabled={busy} onClick={act("takedown", {}, "سُحب من العرض.")}>
            اسحب من العرض
          </Pill>
        ) : (
          <Pill
            kind="main"
            icon={<Upload />}
            disabled={busy || !app.hasFile}
            onClick={act("review", { decision: "approve", was: app.review }, "نُشر التطبيق.")}
          >
            انشر
          </Pill>
        )}

        <SubHeading>من يستطيع التنزيل</SubHeading>
        <ChoiceBar
          label="من يستطيع التنزيل"
          value={app.access}
          options={ACCESS}
          disabled={busy}
          onChange={(access) => act("access", { access })()}
        />
        {app.access === "restricted" && <Granted id={id} busy={busy} runMarketAction={runMarketAction} />}

        <div className="zv-beyond">
          <SubHeading>حذف</SubHeading>
          {isDeleting ? (
            <Actions>
              <Pill kind="danger" disabled={busy} onClick={act("delete", {}, "حُذف التطبيق.", onClose)}>
                نعم، احذف التطبيق وملفه
              </Pill>
              <Pill onClick={() => setDeleting(false)}>{"تراجع\u200f"}</Pill>
            </Actions>
          ) : (
            <Pill kind="danger" onClick={() => setDeleting(true)}>
              حذف التطبيق
            </Pill>
          )}
        </div>
      </div>
    </Dialog>
  );
}
