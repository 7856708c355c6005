/*
 * Shows the watch settings and reports changes upward without storing any itself. Switches and
 * chips both go through set, which sends the parent a whole new settings object. Private mode has
 * its own prop and callback, because it isn't one of the settings. Clearing the history and
 * resetting wait for an answer in the dialog first.
 */
import {
  EyeOff,
  FastForward,
  Gauge,
  Hand,
  History,
  Images,
  PlayCircle,
  Repeat,
  Signal,
  Trash2,
  Wifi,
} from "lucide-react";
import type { ReactNode } from "react";
import { PLAYBACK_RATES, SEEK_SECONDS, SLIDESHOW_SECONDS, type WatchPlayerSettings } from "../../media/player/settings";
import { PageHeader } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { useConfirm } from "../../ui/Dialog";
import { Group, Row } from "../../ui/rows";
import { ChoiceChipsRow } from "./ChoiceChipsRow";

interface WatchSettingsPageProps {
  /**
   * The rows show exactly this object, so a change becomes visible once the parent passes the new
   * one back.
   */
  settings: WatchPlayerSettings;
  onChange(settings: WatchPlayerSettings): void;
  onReset(): void;
  onClearHistory(): void;
  /** watching without a history, until the screen is left */
  privateMode: boolean;
  onPrivate(on: boolean): void;
}

/** One `{}` for the number, so that every language can put it in its place. */
const inSeconds = (seconds: number) => <span data-tpl="">{`${seconds} ثوانٍ`}</span>;

export function WatchSettingsPage(props: WatchSettingsPageProps) {
  const { settings, onChange, privateMode, onPrivate } = props;
  // ask opens the question and dialog is its element, which has to stay in the markup below for
  // the question to be seen.
  const { ask, dialog } = useConfirm();
  // Ties the value to the type of its own setting, so a number can't be given to "loop". It copies
  // the settings of this render, so two calls in one handler would both start from the same old
  // object and the second would undo the first.
  const set = <Name extends keyof WatchPlayerSettings>(name: Name, value: WatchPlayerSettings[Name]) =>
    onChange({ ...settings, [name]: value });

  // Maps each setting to its own name if it is a boolean and to never if not, then joins the
  // results. "autoplay" stays and "rate" drops out, so switchRow can't be called for a number.
  type Switch = {
    [Name in keyof WatchPlayerSettings]: WatchPlayerSettings[Name] extends boolean ? Name : never;
  }[keyof WatchPlayerSettings];
  // A press sends the opposite of the value shown now. It is a plain function that returns a Row
  // and not a component, so a new render doesn't remount the rows.
  const switchRow = (name: Switch, icon: ReactNode, title: string, hint: string) => (
    <Row icon={icon} title={title} hint={hint} checked={settings[name]} onClick={() => set(name, !settings[name])} />
  );

  // The history goes only after a yes; any falsy answer leaves everything as it was.
  async function clearHistory() {
    const question = { title: "حذف سجل المشاهدة بالكامل؟", ok: "حذف السجل", danger: true };
    if (await ask(question)) props.onClearHistory();
  }
  // Asks as well, but without the danger flag. The defaults themselves are the parent's business.
  async function reset() {
    const title = "إعادة كل إعدادات المشاهدة إلى الوضع الافتراضي؟";
    if (await ask({ title, ok: "إعادة الضبط" })) props.onReset();
  }

  return (
    <div className="zv-page">
      <PageHeader title="إعدادات المشاهدة" subtitle="المشغل والإنترنت والخصوصية" />
      <Group title="التشغيل">
        {switchRow("autoplay", <PlayCircle />, "التشغيل التلقائي", "يبدأ مشغل زورفا فور فتح الملف أو الرابط المباشر.")}
        {switchRow("loop", <Repeat />, "تكرار المحتوى", "يعيد الفيديو أو الصوت الحالي عند انتهائه.")}
        {switchRow(
          "gestures",
          <Hand />,
          "الإيماءات",
          "السحب للصوت والسطوع والتقديم، والضغط المزدوج، والتكبير بإصبعين.",
        )}
        <ChoiceChipsRow
          icon={<Gauge />}
          title="سرعة التشغيل الافتراضية"
          value={settings.rate}
          options={PLAYBACK_RATES}
          label={(rate) => <bdi>{`${rate}x`}</bdi>}
          onChange={(rate) => set("rate", rate)}
        />
        <ChoiceChipsRow
          icon={<FastForward />}
          title="مدة التقديم والإرجاع"
          value={settings.seekSeconds}
          options={SEEK_SECONDS}
          label={inSeconds}
          onChange={(seconds) => set("seekSeconds", seconds)}
        />
        <ChoiceChipsRow
          icon={<Images />}
          title="مدة عرض كل صورة في الشرائح"
          value={settings.slideshowSeconds}
          options={SLIDESHOW_SECONDS}
          label={inSeconds}
          onChange={(seconds) => set("slideshowSeconds", seconds)}
        />
      </Group>
      <Group title="الإنترنت">
        {switchRow("dataSaver", <Signal />, "توفير البيانات", "لا يحمّل مشغل زورفا الفيديو مسبقاً قبل أن تضغط تشغيل.")}
        {switchRow("wifiOnly", <Wifi />, "المشاهدة عبر Wi-Fi فقط", "نسألك قبل التشغيل إذا كنت على بيانات الجوال.")}
      </Group>
      <Group title="الخصوصية">
        {switchRow("saveHistory", <History />, "حفظ سجل المشاهدة", "سجلك خاص بك ولا يراه أحد.")}
        <Row
          icon={<EyeOff />}
          title="وضع المشاهدة الخاصة"
          hint="لا يُحفظ شيء في السجل حتى تغلق هذا الوضع أو تخرج من الشاشة."
          checked={privateMode}
          onClick={() => onPrivate(!privateMode)}
        />
        <Row
          icon={<Trash2 />}
          title="حذف سجل المشاهدة"
          tone="danger"
          chevron={false}
          onClick={() => void clearHistory()}
        />
      </Group>
      <Pill onClick={() => void reset()}>إعادة ضبط الإعدادات</Pill>
      {dialog}
    </div>
  );
}
