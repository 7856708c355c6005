/*
 * Searches a typed list of people and their skills for one wanted skill and shows each match with
 * the name and the skills that fitted. The search runs in `searchSharedSkills` on a button press;
 * list and skill are both given to `useOutcome` as `of`, since the matches depend on the two
 * together.
 */
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type SkillMatch, searchSharedSkills } from "./skills";

/** Finds who can do something, in a list that one has written. */
export function SkillsSearchTool() {
  const [list, setList] = useState("");
  const [skill, setSkill] = useState("");
  // An empty array is a finished search without a match and gets its own sentence; before the
  // first search nothing is shown. The search takes the skill first and the list second, and as
  // both are strings, the compiler wouldn't notice them swapped.
  const matches = useOutcome<SkillMatch[]>({ of: [list, skill] });
  return (
    <>
      <Step>
        <Hint>
          قارن المهارة فقط مع قائمة صرّح أصحابها بمشاركتها. ما بنقرأ جهات الاتصال أو المحادثات ولا منتحقّق من الموافقات
          نيابة عنك.
        </Hint>
        <Hint>كل سطر: اسم معروض | مهارات مفصولة بفواصل | شارك. الصفوف بدون «شارك» ما بتظهر بالبحث.</Hint>
        <Area label="مهارات الأصدقاء المصرّح بها" maxLength={7_000} value={list} onChange={setList} />
        <TextField label="المهارة المطلوبة" maxLength={120} value={skill} onChange={setSkill} />
        <Next
          disabled={!list.trim() || !skill.trim()}
          onClick={() => matches.run(() => searchSharedSkills(skill, list))}
        >
          ابحث بالمهارات المشتركة
        </Next>
      </Step>
      <Results>
        {matches.is === "done" && (
          <Made title="نتائج المهارات">
            <Reading>
              {matches.value.length === 0 && "ما لقيت مهارة مطابقة ومصرّح بمشاركتها."}
              {matches.value.map(({ display, matched }) => (
                <p key={`${display} ${matched}`} {...noI18n(true)}>
                  <b>
                    <bdi>{display}</bdi>
                  </b>
                  : <bdi>{matched.join("، ")}</bdi>
                </p>
              ))}
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
}
