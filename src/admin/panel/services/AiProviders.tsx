/*
 * Manages the keys of the two chat providers and the daily limit of the first. What the server
 * answers is the single source for what is shown: each save or removal returns the new state,
 * which replaces the old one without another load. Typed limits lie over that state until they are
 * saved, while a typed key stays inside its own field component. Saving reports back whether it
 * worked, and the fields are cleared only then.
 */
import { Trash2 } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import { Pill } from "../../../ui/buttons";
import { Field } from "../../../ui/fields";
import { Note, PanelSection } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import type { Deeds } from "../../kit/deeds";
import { NotLoaded } from "../../kit/NotLoaded";
import { isUpTo } from "./aiPlans";
import { type CredentialSources, type ProviderUsage, SECRET_FIELD } from "./credentials";
import { usageTexts } from "./usage";

const MAIN_PROVIDER = "المزوّد الأساسي للمحادثة (DeepSeek)";
/**
 * Counts the trimmed key and only keeps obvious slips from being sent; the server judges the key
 * itself.
 */
const SHORTEST_KEY = 20;
/**
 * This and the next one serve twice, as the field's max and in the check before saving, since max
 * alone doesn't keep a larger number from being typed.
 */
const MOST_REQUESTS = 100_000;
const MOST_DOLLARS = 100;

/** Who answers the assistant's chats: the first provider with its daily limit, and the one for when all others fail. */
export function AiProviders({ deeds: { perform, busy } }: { deeds: Deeds }) {
  const sources = useQuestion(() => api<CredentialSources>("/admin-secrets"));
  /** over what the server has */
  const [typed, setTyped] = useState<{ requests?: string; usd?: string }>({});
  // Stays below the hooks, which must all run on each render. Once there is an answer the forms
  // stay, even if an error is set as well; before that, loading shows nothing.
  if (!sources.answer) return sources.error ? <NotLoaded title={MAIN_PROVIDER} {...sources} /> : null;
  const { deepseek, groq, deepseekUsage: usage } = sources.answer;

  // Resolves to whether it worked, and the callers rely on that to decide if what was typed may
  // go.
  const save = (action: string, fields: object, success: string, failure = "تعذر الحفظ.") =>
    perform({
      run: () => api<CredentialSources>("/admin-secrets", { action, ...fields }),
      success,
      failure,
      // The answer to an action has the same shape as the first load, so it can take its place
      // whole.
      done: (answer) => sources.change(() => answer),
    });
  const saveLimit = async (requests: number, usd: number) => {
    const isSaved = await save("save-deepseek-limit", { requests, usd }, "حُفظ الحد اليومي.");
    // Each keystroke makes a new object, so comparing with the one from the click shows whether
    // typing went on during the save. If 500 is being saved and 600 is typed meanwhile, the
    // objects differ and 600 stays.
    if (isSaved) setTyped((now) => (now === typed ? {} : now));
  };

  return (
    <>
      <PanelSection title={MAIN_PROVIDER}>
        {deepseek ? (
          <p className="zv-note">
            <span>
              مفعّل: يجيب DeepSeek أولاً على المحادثة، وإن فشل أو بلغ الحد اليومي يجيب Workers AI (ثم Groq). المساعد يقدّم
              نفسه دائماً باسم «زورفا».
            </span>
            {usage?.paused && <span data-tpl="">{` متوقف مؤقتاً: ${usage.paused}.`}</span>}
          </p>
        ) : (
          <Note>
            اختياري، ويُدفع حسب الاستخدام من رصيد تشحنه مسبقاً في منصة DeepSeek. أنشئ مفتاحاً في صفحة المفاتيح هناك والصقه
            هنا. يُجرَّب على خادم المزوّد قبل حفظه ولا يظهر بعد ذلك. بدونه يبقى Workers AI هو من يجيب.
          </Note>
        )}
        <ProviderKey
          source={deepseek}
          label="DeepSeek API key"
          placeholder="sk-…"
          button="تجربة المفتاح وحفظه"
          busy={busy}
          onSave={(key) => save("save-deepseek", { key }, "تم تفعيل DeepSeek.")}
          onRemove={() => save("remove", { group: "deepseek" }, "أُزيل مفتاح DeepSeek. يجيب Workers AI الآن.")}
        />
        <DailyLimit
          usage={usage}
          requests={typed.requests ?? String(usage?.limits.requests ?? "")}
          usd={typed.usd ?? String(usage?.limits.usd ?? "")}
          busy={busy}
          onType={(next) => setTyped((now) => ({ ...now, ...next }))}
          onSave={saveLimit}
        />
        <Note>
          التقدير بأسعار ساعات الذروة من صفحة أسعار DeepSeek في 29 تشرين الثاني 2026، لكل مليون وحدة داخلة ثم خارجة:
          deepseek-flash بـ 0.30$ و1.20$، وdeepseek-v4-pro (المستوى العميق والبرمجة) بـ 1.32$ و3.96$. خارج الذروة نصف
          ذلك. الفاتورة الحقيقية في لوحة DeepSeek.
        </Note>
      </PanelSection>
      <PanelSection
        title="احتياط المحادثة (Groq)"
        hint={
          groq
            ? "مفعّل: إن نفدت حصة Cloudflare أو تعطل نموذج، يُجاب السؤال النصي عبر Groq."
            : "اختياري ومجاني بلا بطاقة: أنشئ مفتاحاً في صفحة المفاتيح لدى المزوّد والصقه هنا. لا تصله أي محادثة إلا إذا تعطل Cloudflare، والصور تبقى على Cloudflare."
        }
      >
        <ProviderKey
          source={groq}
          label="Groq API key"
          placeholder="gsk_…"
          button="حفظ مفتاح Groq"
          busy={busy}
          onSave={(key) => save("save-groq", { key }, "تم تفعيل احتياط Groq.")}
          onRemove={() => save("remove", { group: "groq" }, "أُزيل مفتاح Groq.", "تعذرت الإزالة.")}
        />
      </PanelSection>
    </>
  );
}

interface ProviderKeyProps {
  /** where the key was set: only one from here can be taken back here */
  source: string | undefined;
  label: string;
  placeholder: string;
  button: string;
  busy: boolean;
  /**
   * True only if the key was saved; otherwise the field keeps it for another try.
   */
  onSave(key: string): Promise<boolean>;
  onRemove(): Promise<boolean>;
}

/**
 * Either takes a new key or offers to remove the present one. A key that was set anywhere but in
 * the panel gives neither, so nothing is shown for it.
 */
function ProviderKey({ source, label, placeholder, button, busy, onSave, onRemove }: ProviderKeyProps) {
  const [key, setKey] = useState("");
  if (source)
    return (
      source === "panel" && (
        <Pill kind="danger" mini icon={<Trash2 />} disabled={busy} onClick={() => void onRemove()}>
          إزالة المفتاح
        </Pill>
      )
    );
  return (
    <>
      <Field
        {...SECRET_FIELD}
        aria-label={label}
        placeholder={placeholder}
        value={key}
        onChange={({ target }) => setKey(target.value)}
      />
      <Pill
        kind="main"
        disabled={busy || key.trim().length < SHORTEST_KEY}
        onClick={async () => {
          // The component stays mounted when the field gives way to the remove button, so a key
          // left in the state would reappear in the field after a removal.
          if (await onSave(key.trim())) setKey("");
        }}
      >
        {button}
      </Pill>
    </>
  );
}

interface DailyLimitProps {
  usage: ProviderUsage | undefined;
  /**
   * Both limits are texts here, so that an empty field differs from a 0. They become numbers only
   * on saving.
   */
  requests: string;
  usd: string;
  busy: boolean;
  onType(next: { requests?: string; usd?: string }): void;
  onSave(requests: number, usd: number): void;
}

/**
 * Holds no state of its own: each change goes up as just the field that changed, and the parent
 * merges it.
 */
function DailyLimit({ usage, requests, usd, busy, onType, onSave }: DailyLimitProps) {
  // Number("") is 0, and a limit of 0 stops DeepSeek, so an empty field must not get as far as
  // being saved.
  const isFilled = requests !== "" && usd !== "";
  return (
    <>
      <Note>الحد اليومي (يطبّقه الخادم قبل كل طلب؛ 0 يوقف DeepSeek): عدد الطلبات، والسقف التقديري بالدولار.</Note>
      <div className="zv-pair">
        <Field
          label="طلبات DeepSeek يومياً"
          type="number"
          min={0}
          max={MOST_REQUESTS}
          placeholder="طلبات يومياً"
          value={requests}
          onChange={({ target }) => onType({ requests: target.value })}
        />
        <Field
          label="السقف اليومي بالدولار"
          type="number"
          min={0}
          max={MOST_DOLLARS}
          step={0.1}
          placeholder="دولار يومياً"
          value={usd}
          onChange={({ target }) => onType({ usd: target.value })}
        />
      </div>
      <Pill
        disabled={busy || !isFilled || !isUpTo(MOST_REQUESTS, requests) || !isUpTo(MOST_DOLLARS, usd)}
        onClick={() => onSave(Number(requests), Number(usd))}
      >
        حفظ الحد اليومي
      </Pill>
      {usage && (
        <p className="zv-note">
          {usageTexts(usage).map((text) => (
            <span key={text} data-tpl="">{`${text} `}</span>
          ))}
        </p>
      )}
    </>
  );
}
