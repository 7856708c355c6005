/*
 * Stacks the sections about the assistant's plans, models and providers, and closes with a
 * foldable note on costs. All but that note work through a single deeds object made here, which
 * also carries their messages to notify.
 */
import { Calculator } from "lucide-react";
import { useState } from "react";
import type { Notify } from "../../../state/actions";
import { Group, Note } from "../../../ui/rows";
import { useDeeds } from "../../kit/deeds";
import { FoldRow } from "../../kit/rows";
import { AiCheck } from "./AiCheck";
import { AiProviders } from "./AiProviders";
import { PlanGrants } from "./PlanGrants";
import "./services.css";

interface AiPlansPanelProps {
  notify: Notify;
}

/** What the assistant costs: who has a paid plan, whether its models answer, and who answers first. */
export function AiPlansPanel({ notify }: AiPlansPanelProps) {
  // Has to stay one object for all sections: the model check and the provider forms disable their
  // buttons by its busy flag, so while one of them is at work the other can't start.
  const deeds = useDeeds({ notify });
  return (
    <>
      <PlanGrants deeds={deeds} />
      <AiCheck deeds={deeds} />
      <AiProviders deeds={deeds} />
      <CostNotes />
    </>
  );
}

/**
 * Keeps its own fold state, so opening it doesn't render the sections above again.
 */
function CostNotes() {
  const [isOpen, setOpen] = useState(false);
  return (
    <Group>
      <FoldRow icon={<Calculator />} title="حساب الاستهلاك والتكلفة" isOpen={isOpen} onToggle={() => setOpen(!isOpen)}>
        <Note>
          الحصة المجانية 10,000 وحدة يومياً. الصورة نحو 173 وحدة (نحو 57 صورة وحدها)، والرسالة النصية من بضع وحدات إلى
          عشرات حسب النموذج. يوم عادي من 30 صورة و240 رسالة يقارب 10,000 وحدة؛ بعدها تتوقف الصور ويستمر النص عبر Groq إن
          كان مضبوطاً. التقدير تقريبي.
        </Note>
        <Note>
          مع باقة Workers المدفوعة (5$ شهرياً) تُحسب الزيادة 0.011$ لكل 1,000 وحدة: نحو 1.90$ لألف صورة و0.22$ لألف رسالة
          بنموذج صغير، وأكثر مع الكبيرة.
        </Note>
      </FoldRow>
    </Group>
  );
}
