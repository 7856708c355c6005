/*
 * Lets a person pick a template, fill in its fields and try the resulting tool inside a sandboxed
 * iframe. The chosen template is the state that ties it together: both lists of buttons set it,
 * and the form below is drawn for it. Submitting the form hands the typed text to
 * buildFactoryTool, which answers with either a page or an error. The description only suggests
 * templates and takes no part in the build.
 */
import { type ReactNode, useState } from "react";
import { Area } from "../kit/draft";
import { Alert, Hint, Made, Next, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { buildFactoryTool, type Values } from "./build";
import { FACTORY_TEMPLATES, matchTemplates, type Template, type TemplateField } from "./templates";
import "../kit/choose.css";
import "./factory.css";

/**
 * These caps only limit typing. The builder applies its own limits to the same text, such as a
 * shorter one for the title.
 */
const MAX_DESCRIPTION = 300;
const MAX_LINES_TEXT = 2_000;
const MAX_FIELD_TEXT = 200;

/** Builds a small working page from a template and runs it apart from everything else. */
export function ToolFactory() {
  const [description, setDescription] = useState("");
  const [template, setTemplate] = useState<Template>();
  // Tells "nothing typed" from "nothing found": spaces alone bring up neither suggestions nor the
  // note that no template matches.
  const isDescribed = description.trim() !== "";
  const matches = matchTemplates(description);
  return (
    <Step title="مصنع الأدوات المحلي">
      <Hint>
        بيبني أدوات شغّالة من قوالب جاهزة تضبط إعداداتها. ما بيكتب كوداً حراً من وصفك (هاد بيحتاج نموذج). الأداة بتشتغل
        داخل إطار معزول ما بيوصل لحسابك ولا بياناتك ولا الشبكة.
      </Hint>
      <Area
        label="اوصف الأداة اللي بدك ياها (اختياري)"
        rows={2}
        maxLength={MAX_DESCRIPTION}
        value={description}
        onChange={setDescription}
      />
      {isDescribed && matches.length === 0 && (
        <p className="dt-note" role="status">
          ما في قالب مطابق لوصفك. اختَر واحداً من القائمة تحت.
        </p>
      )}
      {isDescribed && matches.length > 0 && (
        <Templates label="قوالب مقترحة" templates={matches} chosen={template} onChoose={setTemplate}>
          <span>مقترح:</span>
        </Templates>
      )}
      <Templates label="كل القوالب" templates={FACTORY_TEMPLATES} chosen={template} onChoose={setTemplate} />
      {template && <TemplateForm key={template.id} template={template} />}
    </Step>
  );
}

interface TemplatesProps {
  label: string;
  templates: readonly Template[];
  chosen: Template | undefined;
  onChoose(template: Template): void;
  children?: ReactNode;
}

/**
 * A button is lit by object identity. That works across both lists because matchTemplates returns
 * the very objects of FACTORY_TEMPLATES, so a suggested template that is chosen is lit in both.
 */
function Templates({ label, templates, chosen, onChoose, children }: TemplatesProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="dt-choose" role="group" aria-label={label}>
      {children}
      {templates.map((template) => (
        <button key={template.id} type="button" aria-pressed={template === chosen} onClick={() => onChoose(template)}>
          {template.title}
        </button>
      ))}
    </div>
  );
}

/**
 * The caller keys this by template id, so choosing another template mounts a new form with empty
 * values. Otherwise "items" typed for tasks would turn up in the agenda, which uses the same key.
 * The frame needs allow-forms because without it the browser fires no submit event, and the orders
 * tool adds its rows in one.
 */
function TemplateForm({ template }: { template: Template }) {
  const [values, setValues] = useState<Values>({});
  const built = useOutcome<ReturnType<typeof buildFactoryTool>>({ of: [values] });
  return (
    <>
      <form
        className="dt-step"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the app.
          event.preventDefault();
          built.run(() => buildFactoryTool(template.id, values));
        }}
      >
        <Hint>{template.summary}</Hint>
        {template.fields.map((field) => (
          <TemplateInput
            key={field.key}
            field={field}
            value={values[field.key] ?? ""}
            onChange={(text) => setValues({ ...values, [field.key]: text })}
          />
        ))}
        <Next type="submit">ابنِ الأداة</Next>
      </form>
      <Results>
        {built.is === "done" && "error" in built.value && <Alert>{built.value.error}</Alert>}
        {built.is === "done" && "html" in built.value && (
          <Made title="الأداة الجاهزة">
            <Hint>الأداة تحت تعمل داخل إطار معزول. جرّبها، وإذا ناسبتك فيك تحفظ الصورة أو تعيد بناءها وقت ما بدك.</Hint>
            <iframe
              className="dt-frame"
              title="الأداة المبنية"
              sandbox="allow-scripts allow-forms"
              srcDoc={built.value.html}
            />
          </Made>
        )}
      </Results>
    </>
  );
}

interface TemplateInputProps {
  field: TemplateField;
  value: string;
  onChange(text: string): void;
}

function TemplateInput({ field: { label, type, hint }, value, onChange }: TemplateInputProps) {
  // A number field stays a text field with a numeric keyboard, so its value reaches the builder as
  // typed, Arabic digits included, and is parsed there.
  if (type === "lines")
    return <Area label={label} placeholder={hint} maxLength={MAX_LINES_TEXT} value={value} onChange={onChange} />;
  return (
    <TextField
      label={label}
      placeholder={hint}
      inputMode={type === "number" ? "numeric" : undefined}
      maxLength={MAX_FIELD_TEXT}
      value={value}
      onChange={onChange}
    />
  );
}
