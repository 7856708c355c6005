/*
 * Asks a new account for its display name and username. The fields hold no state of their own:
 * typing goes through join.write into the store, and the store's values come back as props.
 * Submitting hands over to join.submit, which checks the values, saves them and reports a problem
 * through the same store.
 */
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { type Join, NAME_MAX, USERNAME_MAX } from "./join";

export function ProfileForm({ join }: { join: Join }) {
  // Without a selector the form gets the whole view, because it uses nearly all of it.
  const { busy, problem, name, username, email } = useStore(join);
  /** What is wrong stands where it is wrong. */
  const problemOf = (field?: "name" | "username") =>
    problem && problem.field === field && <Note tone="error">{problem.text}</Note>;
  // problemOf() without an argument matches a problem that has no field, such as a failed save,
  // and shows it under the button. noValidate keeps the browser's own bubbles away, so that the
  // flow's messages appear instead.
  return (
    <>
      <h1>عرّفنا بنفسك</h1>
      <p className="zv-join-lead">الاسم الظاهر يراه أصحابك. اسم المستخدم هو طريقة العثور عليك.</p>
      <form
        noValidate
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page, losing the
          // flow's state.
          event.preventDefault();
          void join.submit();
        }}
      >
        <Field
          label="الاسم الظاهر"
          dir="auto"
          autoComplete="name"
          maxLength={NAME_MAX}
          required
          aria-invalid={problem?.field === "name"}
          value={name}
          onChange={(event) => join.write({ name: event.target.value })}
        />
        {problemOf("name")}
        <Field
          label="اسم المستخدم"
          dir="ltr"
          inputMode="email"
          autoComplete="off"
          autoCapitalize="none"
          autoCorrect="off"
          spellCheck={false}
          maxLength={USERNAME_MAX}
          required
          aria-invalid={problem?.field === "username"}
          value={username}
          onChange={(event) => join.write({ username: event.target.value })}
        />
        {problemOf("username")}
        <Note>من 3 إلى 20 خانة: أحرف إنجليزية صغيرة وأرقام و _ فقط.</Note>
        <Pill kind="main" type="submit" disabled={busy}>
          {busy ? "جارٍ الحفظ…" : "ابدأ اللعب"}
        </Pill>
        {problemOf()}
        <button type="button" className="zv-link" disabled={busy} onClick={join.switchAccount}>
          استخدام حساب Google آخر
          {email && (
            <small>
              (غير <bdi {...noI18n(true)}>{email}</bdi>)
            </small>
          )}
        </button>
      </form>
    </>
  );
}
