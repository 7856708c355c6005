/*
 * Offers the changes for one account: linking it to another address, undoing that, and editing its
 * data. Every change goes through post, which adds the account's id and hands the request to the
 * desk's perform, so the desk locks itself meanwhile and reads the results again afterwards. The
 * typed address and the edits are state of this component, so they last as long as it stays
 * mounted and are emptied by a change that succeeds.
 */
import { useState } from "react";
import { api } from "../../../core/app";
import { Pill } from "../../../ui/buttons";
import { CountryPicker } from "../../../ui/CountryPicker";
import { Field } from "../../../ui/fields";
import { Note, SubHeading } from "../../../ui/rows";
import type { Deed, useDeeds } from "../../kit/deeds";
import { isolate, paragraphs } from "../../kit/texts";
import type { RecoveryResult } from "./records";

/**
 * Goes into the "update-data" request as it is, so these names are also the names of the request's
 * fields.
 */
interface Edits {
  name: string;
  username: string;
  resCountry: string;
  governorate: string;
  city: string;
}

interface RecoveryOptionsProps {
  result: RecoveryResult;
  /**
   * Comes from the desk rather than from a useDeeds of its own, as the desk's one knows which
   * search to repeat.
   */
  perform: ReturnType<typeof useDeeds>["perform"];
  busy: boolean;
}

/** What can be done for the owner of one account. What is typed here belongs to this account alone. */
export function RecoveryOptions({ result, perform, busy }: RecoveryOptionsProps) {
  const { id, name, username, linkedEmail, residence } = result;
  const [email, setEmail] = useState("");
  // Undefined while the form is closed, so one value says both whether it is open and what it
  // holds.
  const [edits, setEdits] = useState<Edits>();

  // Shared by the three changes. A deed with a question is confirmed first, while "update-data"
  // has none and is sent straight away.
  const post = (fields: object, deed: Pick<Deed<unknown>, "success" | "question">) =>
    void perform({
      run: () => api("/admin-recovery", { id, ...fields }),
      failure: "تعذر التنفيذ.",
      // Not reached when the request fails, so what was typed is still there for another try.
      // Either change empties both parts: saving the data also clears an address that was typed
      // but not yet linked.
      done() {
        setEmail("");
        setEdits(undefined);
      },
      ...deed,
    });
  // The question names the account and the address from the same render as the request, so what is
  // confirmed is what gets sent.
  const link = () =>
    post(
      { action: "link-email", email },
      {
        question: {
          title: "ربط الحساب بالجيميل الجديد؟",
          text: paragraphs(isolate(`@${username}`), isolate(email), "سيتوقف الدخول بالجيميل القديم."),
          ok: "ربط الحساب",
        },
        success: "تم ربط الحساب بالجيميل الجديد.",
      },
    );
  // Needs no address, and its button is there only while the account has a linkedEmail.
  const unlink = () =>
    post(
      { action: "unlink" },
      {
        question: {
          title: "إلغاء الربط؟",
          text: "سيعود الدخول بالجيميل القديم.",
          ok: "إلغاء الربط",
          cancel: "إبقاء الربط",
        },
        success: "أُلغي الربط.",
      },
    );
  // Closing throws the edits away. Opening again starts from the account's present data.
  const toggleEdits = () => {
    // The residence may lack parts, and these become "" so that the fields have a text to show.
    // With a country and a governorate but no city, the form opens with an empty city and saves it
    // as "".
    const { country: resCountry = "", governorate = "", city = "" } = residence;
    setEdits(edits ? undefined : { name, username, resCountry, governorate, city });
  };

  // Linking asks here for no more than an "@" in the address. The button that opens the form stays
  // usable while busy, since it sends nothing.
  return (
    <div className="zv-recovery-options">
      <SubHeading>ربط الحساب بجيميل جديد</SubHeading>
      <Field
        type="email"
        dir="ltr"
        label="الجيميل الجديد"
        placeholder="name@gmail.com"
        autoComplete="off"
        value={email}
        onChange={({ target }) => setEmail(target.value)}
      />
      <Note>
        يدخل بالجيميل الجديد فيجد نفس الحساب بكل بياناته، ويتوقف الدخول بالجيميل القديم. اطلب منه ألا يُكمل إنشاء حساب
        جديد بهذا الجيميل قبل الربط.
      </Note>
      <Pill kind="main" disabled={busy || !email.includes("@")} onClick={link}>
        ربط الحساب
      </Pill>
      {linkedEmail && (
        <Pill disabled={busy} onClick={unlink}>
          إلغاء الربط
        </Pill>
      )}
      <Pill aria-expanded={edits !== undefined} onClick={toggleEdits}>
        {edits ? "إخفاء التعديل" : "تعديل البيانات"}
      </Pill>
      {edits && (
        <>
          <EditFields edits={edits} onChange={(part) => setEdits({ ...edits, ...part })} />
          <Pill
            kind="main"
            disabled={busy}
            onClick={() => post({ action: "update-data", ...edits }, { success: "حُفظت البيانات الجديدة." })}
          >
            حفظ البيانات الجديدة
          </Pill>
        </>
      )}
    </div>
  );
}

/**
 * Holds no state: each field reports the one part that changed and the parent lays it over the
 * rest. The username is lowered while it is typed, so "Hiba_S" is shown and saved as "hiba_s".
 */
function EditFields({ edits, onChange }: { edits: Edits; onChange(part: Partial<Edits>): void }) {
  return (
    <>
      <Field label="الاسم" dir="auto" value={edits.name} onChange={({ target }) => onChange({ name: target.value })} />
      <Field
        label="اسم المستخدم"
        dir="ltr"
        autoCapitalize="none"
        value={edits.username}
        onChange={({ target }) => onChange({ username: target.value.toLowerCase() })}
      />
      <CountryPicker label="الدولة" value={edits.resCountry} onChange={(resCountry) => onChange({ resCountry })} />
      <div className="zv-pair">
        <Field
          label="المحافظة"
          dir="auto"
          value={edits.governorate}
          onChange={({ target }) => onChange({ governorate: target.value })}
        />
        <Field
          label="المدينة"
          dir="auto"
          value={edits.city}
          onChange={({ target }) => onChange({ city: target.value })}
        />
      </div>
    </>
  );
}
