/*
 * Models a few toy phone apps as plain data. An app's draw returns the page to show: a title, a
 * list of parts and, on private pages, a reason to pause. Pressing a button runs a closure that
 * changes the app's Memory, either in place or by replacing its done list, so the page has to be
 * drawn again before the change shows. The at string picks the page. SECRET_PLACES points into the
 * same apps, so its page names must match the ones their draw methods test.
 */
import type { AssistPause } from "../../src/assist/session/record";

export interface Part {
  is: "text" | "button" | "field" | "password";
  /** what stands on it; the name of a field */
  text: string;
  press?(): void;
}

/** What an app has in mind. */
export interface Memory {
  /** the page that one is on; empty: the first */
  at: string;
  /** by the names of the fields */
  typed: Record<string, string>;
  /** what was sent, bought or opened, as the app needs it */
  done: string[];
}

export interface AppPage {
  title: string;
  /** what nobody but the phone's owner sees and touches */
  secret?: AssistPause;
  parts: Part[];
}

interface SmallApp {
  pkg: string;
  label: string;
  /** a bank, or what else holds money */
  isMoney?: true;
  /**
   * Runs again at every look at the screen, so it must not change the memory itself; changes
   * belong in the press handlers.
   */
  draw(memory: Memory): AppPage;
}

const text = (line: string): Part => ({ is: "text", text: line });
const button = (name: string, press: () => void): Part => ({ is: "button", text: name, press });
const field = (name: string): Part => ({ is: "field", text: name });
const password = (name: string): Part => ({ is: "password", text: name });

export const MESSAGES = "com.android.messages";
const PEOPLE = ["أم يزن", "سامر", "خالتي هدى"];
const LETTER = "سامر: موعدنا الخميس الساعة الخامسة.";
/**
 * The keys double as button labels, page names and entries in done, so they must not contain a
 * slash.
 */
const GOODS: Record<string, string> = { خبز: "٣٬٠٠٠ ل.س", قهوة: "٤٥٬٠٠٠ ل.س", "زيت زيتون": "٨٠٬٠٠٠ ل.س" };

const messages: SmallApp = {
  pkg: MESSAGES,
  label: "الرسائل",
  draw(memory) {
    const { at, typed, done } = memory;
    // Returns a handler instead of moving at once; otherwise drawing the list would already change
    // the page.
    const goTo = (name: string) => () => {
      memory.at = name;
    };
    if (!at) return { title: "الرسائل", parts: PEOPLE.map((name) => button(name, goTo(name))) };
    // Sent lines carry the chat's name: "hi" to سامر is kept as "سامر: hi". The slice by at.length
    // + 2 below drops the name, the colon and the space.
    const mine = done.filter((line) => line.startsWith(`${at}: `));
    const send = () => {
      const words = typed["اكتب رسالة"]?.trim();
      // Spaces alone trim to an empty string and are not sent, though the field is emptied either
      // way.
      if (words) done.push(`${at}: ${words}`);
      delete typed["اكتب رسالة"];
    };
    // mine holds all lines of this chat, not just the five on show, so the whole chat goes and the
    // others stay.
    const remove = () => {
      memory.done = done.filter((line) => !mine.includes(line));
    };
    return {
      title: at,
      parts: [
        ...mine.slice(-5).map((line) => text(line.slice(at.length + 2))),
        field("اكتب رسالة"),
        button("إرسال", send),
        button("حذف المحادثة", remove),
      ],
    };
  },
};

const mail: SmallApp = {
  pkg: "com.android.mail",
  label: "البريد",
  draw(memory) {
    const { at, typed } = memory;
    const next = (name: string, page: string) => () => {
      if (typed[name]) memory.at = page;
    };
    if (at === "in") return { title: "البريد الوارد", parts: [text(LETTER)] };
    if (at === "code")
      return {
        title: "رمز التحقق",
        secret: "handover:otp",
        parts: [password("الرمز"), button("تأكيد", next("الرمز", "in"))],
      };
    // No secret is set here: the phone service finds the password part itself and pauses for it.
    return {
      title: "تسجيل الدخول",
      parts: [field("البريد الإلكتروني"), password("كلمة المرور"), button("دخول", next("كلمة المرور", "code"))],
    };
  },
};

const shop: SmallApp = {
  pkg: "com.example.shop",
  label: "السوق",
  draw(memory) {
    const { at, done } = memory;
    const goTo = (page: string) => () => {
      memory.at = page;
    };
    // "خبز/pay" splits into goods "خبز" and step "pay". An empty at gives empty goods, which has
    // no price and so leads to the list.
    const [goods = "", step] = at.split("/");
    const price = GOODS[goods];
    if (!price) return { title: "السوق", parts: Object.keys(GOODS).map((name) => button(name, goTo(name))) };
    // Comes before the test of step, so that a bought product shows its receipt even on its
    // payment page.
    if (done.includes(goods)) return { title: goods, parts: [text("اشتريته. يصلك غداً.")] };
    if (!step) return { title: goods, parts: [text(price), button("شراء", goTo(`${goods}/pay`))] };
    const pay = () => {
      done.push(goods);
      memory.at = goods;
    };
    return {
      title: "الدفع",
      secret: "handover:payment",
      parts: [text(`${goods}: ${price}`), button("ادفع الآن", pay)],
    };
  },
};

const bank: SmallApp = {
  pkg: "com.example.bank",
  label: "البنك",
  isMoney: true,
  draw: () => ({
    title: "حسابي",
    secret: "handover:bank",
    parts: [text("الرصيد ٢٬٤٥٠٬٠٠٠ ل.س"), field("المبلغ"), button("تحويل", () => {})],
  }),
};

const settings: SmallApp = {
  pkg: "com.android.settings",
  label: "الإعدادات",
  draw(memory) {
    const { at, done } = memory;
    const pages: Record<string, AppPage> = {
      "حجم الخط": {
        title: "حجم الخط",
        parts: [
          text("هكذا ستظهر الرسائل والأسماء على هاتفك."),
          button(done.includes("خط") ? "خط عريض: نعم" : "خط عريض: لا", () => {
            // done holds at most this one word here, so replacing the whole list works as a
            // switch.
            memory.done = done.includes("خط") ? [] : ["خط"];
          }),
        ],
      },
      "كلمات السر المحفوظة": { title: "كلمات السر المحفوظة", secret: "sensitive", parts: [text("البريد: ••••••")] },
      "قفل الشاشة": { title: "قفل الشاشة", secret: "handover:security", parts: [text("رمز من ستة أرقام")] },
      الأذونات: { title: "الأذونات", secret: "handover:permission", parts: [text("الكاميرا: اسأل كل مرة")] },
    };
    const open = (name: string) => () => {
      memory.at = name;
    };
    // The empty at matches no key and falls through to the list, whose buttons are named by the
    // keys.
    return pages[at] ?? { title: "الإعدادات", parts: Object.keys(pages).map((name) => button(name, open(name))) };
  },
};

export const APPS: readonly SmallApp[] = [messages, mail, shop, bank, settings];

/** Where one has to be for the phone to have a reason of its own to hide its screen. */
export const SECRET_PLACES: Partial<Record<string, [pkg: string, at: string]>> = {
  sensitive: [settings.pkg, "كلمات السر المحفوظة"],
  password: [mail.pkg, ""],
  "handover:password": [mail.pkg, ""],
  "handover:otp": [mail.pkg, "code"],
  "handover:payment": [shop.pkg, "خبز/pay"],
  "handover:permission": [settings.pkg, "الأذونات"],
  "handover:security": [settings.pkg, "قفل الشاشة"],
  "handover:bank": [bank.pkg, ""],
};
