/*
 * Draws the settings for contrast, writing tools, performance mode, screen speed, motion and
 * effects. The component keeps no state of its own: its switches and choices show values read
 * through usePrefs and write changes back through updatePrefs. Two panels sit among them, one that
 * measures the refresh rate and one that records the app's performance.
 */
import { Contrast, PencilLine } from "lucide-react";
import { Choices, Group, Row, Section } from "../../ui/rows";
import { PerformanceRecordPanel } from "../performance/PerformanceRecordPanel";
import { RefreshRatePanel } from "../performance/RefreshRatePanel";
import { updatePrefs, usePrefs } from "../prefs/prefs";
import { EFFECTS, MOTION, PERFORMANCE, SCREEN_SPEEDS } from "./choices";

/**
 * The order of the sections matters to the texts: the hint on the performance mode points to
 * motion and effects further down, so those two sections must stay below it.
 */
export function AccessSettings() {
  // The two switches write the opposite of the value from this render, while the choice lists hand
  // over the id of the picked option. Each update names a single field, so picking a performance
  // mode writes only perf here; motion and effects keep their own saved choices as far as this
  // page goes.
  const { contrast, composerTools, perf, refresh, motion, effects } = usePrefs();
  return (
    <>
      <Group>
        <Row
          icon={<Contrast />}
          title="زيادة التباين"
          hint="نصوص أوضح وحدود أقوى بين العناصر"
          checked={contrast}
          onClick={() => updatePrefs({ contrast: !contrast })}
        />
        <Row
          icon={<PencilLine />}
          title="زر أدوات الكتابة"
          hint="زر صغير داخل خانة الرسالة يفتح أدوات الكتابة ثم يغلقها"
          checked={composerTools}
          onClick={() => updatePrefs({ composerTools: !composerTools })}
        />
      </Group>
      <Section
        title="وضع الأداء"
        hint="اختيار واحد يضبط المؤثرات والحركة معاً. يمكنك بعده تعديل كلٍّ منهما على حدة في الأسفل."
      >
        <Choices label="وضع الأداء" options={PERFORMANCE} value={perf} onChange={(id) => updatePrefs({ perf: id })} />
      </Section>
      <Section
        title="سرعة الشاشة"
        hint="«الأسرع» يطلب من الهاتف أعلى معدّل تحديث لشاشته (120 هرتز حيث تدعمه) فيصبح التمرير والحركة أنعم، مع استهلاك أكبر للبطارية. الوضع الاقتصادي يعيدها إلى 60 دائماً."
      >
        <Choices
          label="سرعة الشاشة"
          options={SCREEN_SPEEDS}
          value={refresh}
          onChange={(id) => updatePrefs({ refresh: id })}
        />
        <RefreshRatePanel />
      </Section>
      <Section
        title="قياس أداء التطبيق"
        hint="يسجّل نصف دقيقة من استخدامك الفعلي ويقيس الإطارات المتأخرة وتوقف الصفحة واللمسات البطيئة في كل شاشة، ثم يعطيك تقريراً بأرقام هاتفك الحقيقية."
      >
        <PerformanceRecordPanel />
      </Section>
      <Section title="التأثيرات المتحركة" hint="«تلقائي» يتبع خيار تقليل الحركة في إعدادات الهاتف.">
        <Choices
          label="التأثيرات المتحركة"
          options={MOTION}
          value={motion}
          onChange={(id) => updatePrefs({ motion: id })}
        />
      </Section>
      <Section
        title="الإضاءة والزجاج"
        hint="«خفيفة» تلغي التمويه والتوهج الثقيل لتسريع الأجهزة الضعيفة وتوفير البطارية، و«متوقفة» تجعل الواجهة مسطحة بلا تمويه ولا ظلال. «تلقائي» يختار الخفيفة للأجهزة محدودة الذاكرة وحين تنخفض السلاسة."
      >
        <Choices
          label="الإضاءة والزجاج"
          options={EFFECTS}
          value={effects}
          onChange={(id) => updatePrefs({ effects: id })}
        />
      </Section>
    </>
  );
}
