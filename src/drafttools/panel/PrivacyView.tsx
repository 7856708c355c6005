/*
 * Shows one switch for all tools and one for each, and hands a complete new choice to onChange;
 * only the search text is kept here. The choice lists the tools that are off, so one that isn't
 * named is on. The main switch leaves that list alone, so the single switches return as they were.
 */
import { useState } from "react";
import { searchOf } from "../../core/searchText";
import { Switch } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { Alert, Hint } from "../kit/face";
import type { DraftPrivacy } from "../registry/privacy";
import type { Tool } from "../registry/tools";

interface Props {
  tools: Tool[];
  privacy: DraftPrivacy;
  /**
   * False when the choice couldn't be stored. The switches go on working, with an alert beside
   * them.
   */
  isKept: boolean;
  onChange(next: DraftPrivacy): void;
}

/**
 * Made once for the module; called with the search text it gives the test that filter() runs on
 * each tool.
 */
const toolsLike = searchOf(({ title }: Tool) => title);

/** Switches all tools, or one, off and on. */
export function PrivacyView({ tools, privacy, isKept, onChange }: Props) {
  const [search, setSearch] = useState("");
  const { enabled, disabled } = privacy;
  // A shorter list means the tool was off, so it is now on; otherwise its id is added. From
  // ["split"], toggling split gives [] and toggling doc gives ["split", "doc"].
  const toggle = ({ id }: Tool) => {
    const without = disabled.filter((one) => one !== id);
    onChange({ enabled, disabled: without.length < disabled.length ? without : [...disabled, id] });
  };
  return (
    <>
      <Hint>
        هاللوحة بتحفظ اختيارات التفعيل بس. الأدوات اللي بتسمح بالحفظ بتطلبه منك. إيقاف الأدوات ما بيمسح مسودة المحادثة.
      </Hint>
      <label className="dt-switch">
        <b>تفعيل أدوات المسودة</b>
        <input type="checkbox" checked={enabled} onChange={() => onChange({ enabled: !enabled, disabled })} />
        <Switch on={enabled} />
      </label>
      {!isKept && <Alert>ما قدرنا نحفظ الإعداد على هالجهاز؛ التغيير لهالجلسة بس.</Alert>}
      <fieldset className="dt-each" disabled={!enabled}>
        <legend>تحكّم بكل أداة</legend>
        <SearchField
          aria-label="ابحث بأسماء الأدوات"
          placeholder="ابحث بأسماء الأدوات"
          maxLength={48}
          value={search}
          onChange={setSearch}
        />
        {tools.filter(toolsLike(search)).map((tool) => (
          <label key={tool.id} className="dt-switch">
            <tool.icon aria-hidden="true" />
            <span>
              تفعيل <b>{tool.title}</b>
            </span>
            <input type="checkbox" checked={!disabled.includes(tool.id)} onChange={() => toggle(tool)} />
            <Switch on={!disabled.includes(tool.id)} />
          </label>
        ))}
      </fieldset>
    </>
  );
}
