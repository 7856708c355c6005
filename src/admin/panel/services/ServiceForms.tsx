/*
 * Two forms for typing the credentials of a service, one for push notifications and one for the
 * call relay. Each keeps its text in local state, enables its button once the text is long enough,
 * and hands it to onSave with the name of the server action and the message for success. The forms
 * don't learn the outcome themselves: the parent passes busy and, as children, the reason of a
 * failure, which is drawn just above the button.
 */
import { type ReactNode, useState } from "react";
import { TabBar } from "../../../ui/bars";
import { Pill } from "../../../ui/buttons";
import { Field, TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { type SaveCredentials, SECRET_FIELD } from "./credentials";

// What is typed lives in these forms alone, and goes with them.

const SHORTEST_ACCOUNT = 50;
/**
 * Holds for the trimmed coturn secret: 15 characters keep the button disabled, 16 enable it. The
 * Cloudflare fields only must not be blank.
 */
const SHORTEST_SECRET = 16;

export interface ServiceFormProps {
  busy: boolean;
  onSave: SaveCredentials;
  /** why the last try failed */
  children: ReactNode;
}

/**
 * The button goes by length alone and doesn't parse the JSON here, so a text of 50 characters or
 * more is sent whatever its shape. The failure message then appears through children.
 */
export function PushForm({ busy, onSave, children }: ServiceFormProps) {
  const [value, setValue] = useState("");
  return (
    <>
      <ol className="zv-steps">
        <li>افتح لوحة خدمة الهوية والإشعارات، ثم مشروع التطبيق.</li>
        <li>ادخل إلى «Project settings» ثم تبويب «Service accounts».</li>
        <li>اضغط «Generate new private key» فينزل ملف JSON.</li>
        <li>افتح الملف وانسخ محتواه كاملاً والصقه هنا.</li>
      </ol>
      <TextArea
        {...SECRET_FIELD}
        className="is-mono"
        rows={6}
        aria-label="Service account JSON"
        placeholder={'{ "type": "service_account", …'}
        value={value}
        onChange={({ target }) => setValue(target.value)}
      />
      {children}
      <Pill
        kind="main"
        disabled={busy || value.trim().length < SHORTEST_ACCOUNT}
        onClick={() => void onSave("save-push", { value }, "فُعّل الرنين والتطبيق مغلق.")}
      >
        {busy ? "جارٍ التحقق…" : "تحقق واحفظ"}
      </Pill>
    </>
  );
}

/**
 * Picks the set of fields and, with it, the server action: coturn saves by "save-coturn",
 * cloudflare by "save-turn".
 */
type Relay = "coturn" | "cloudflare";

export function RelayForm({ busy, onSave, children }: ServiceFormProps) {
  const [relay, setRelay] = useState<Relay>("coturn");
  // One object holds the fields of both relays, so switching the tab and back loses nothing. Only
  // the fields of the relay on screen are sent.
  const [typed, setTyped] = useState({ urls: "", secret: "", keyId: "", apiToken: "" });
  const { urls, secret, keyId, apiToken } = typed;
  // Builds the props that the four fields have in common, with the label doubling as placeholder.
  // Props written after the spread win, which is how the field for the server addresses shows an
  // example instead of its label.
  const field = (name: keyof typeof typed, label: string) => ({
    ...SECRET_FIELD,
    "aria-label": label,
    placeholder: label,
    value: typed[name],
    // Updates from the latest state and replaces one key: typing "abc" as keyId gives the old
    // object with keyId "abc", and the other three keep their values.
    onChange: ({ target }: { target: HTMLInputElement }) => setTyped((now) => ({ ...now, [name]: target.value })),
  });
  // The children appear in both branches, so a failure stays visible whichever relay is selected.
  return (
    <>
      <TabBar
        label="طريقة الترحيل"
        tabs={[
          ["coturn", "خادمي (coturn)"],
          ["cloudflare", "Cloudflare"],
        ]}
        value={relay}
        onChange={setRelay}
      />
      {relay === "coturn" ? (
        <>
          <ol className="zv-steps">
            <li>أنشئ سيرفر Ubuntu مجانياً أو رخيصاً في كل منطقة تريدها.</li>
            <li>
              شغّل عليه سكربت التثبيت من المشروع:
              <code {...noI18n(true)}>sudo bash tools/coturn/install.sh</code>
            </li>
            <li>
              انسخ من نتيجته «عناوين الخوادم» و«السر» والصقهما هنا. لأكثر من سيرفر: افصل العناوين بفاصلة واستعمل السر
              نفسه على الجميع.
            </li>
          </ol>
          <Field {...field("urls", "عناوين الخوادم")} placeholder="turn:1.2.3.4:3478,turn:1.2.3.4:3478?transport=tcp" />
          <Field type="password" {...field("secret", "السر (Secret)")} />
          {children}
          <Pill
            kind="main"
            disabled={busy || !urls.trim() || secret.trim().length < SHORTEST_SECRET}
            onClick={() => void onSave("save-coturn", { urls, secret }, "فُعّلت خوادم الترحيل.")}
          >
            {busy ? "جارٍ الحفظ…" : "احفظ"}
          </Pill>
        </>
      ) : (
        <>
          <ol className="zv-steps">
            <li>افتح Realtime ثم TURN في لوحة Cloudflare.</li>
            <li>أنشئ مفتاحاً جديداً (Create TURN key).</li>
            <li>انسخ «Key ID» و«API Token» والصقهما هنا.</li>
          </ol>
          <Field {...field("keyId", "Key ID")} />
          <Field type="password" {...field("apiToken", "API Token")} />
          {children}
          <Pill
            kind="main"
            disabled={busy || !keyId.trim() || !apiToken.trim()}
            onClick={() => void onSave("save-turn", { keyId, apiToken }, "فُعّل اتصال الشبكات المختلفة.")}
          >
            {busy ? "جارٍ التحقق…" : "تحقق واحفظ"}
          </Pill>
        </>
      )}
    </>
  );
}
