/*
 * Lets managers of badge types make, change, switch off and reorder them, and shows everybody else
 * the same list with a note and no tools. The form lives with the parent: a press on add or edit
 * puts a TypeForm there through onForm, and BadgeTypeForm shows while one is set. Saving, removing
 * and moving go out through runBadgeAction, and the list follows office.types, with no copy of its
 * own.
 */
import { ArrowDown, ArrowUp, Pencil, Plus } from "lucide-react";
import type { Dispatch, SetStateAction } from "react";
import { BadgeArt } from "../../../people/badges/BadgeArt";
import { BADGE_COLOR_NAMES } from "../../../people/badges/badgeNames";
import type { BadgeType } from "../../../people/badges/badgeTypes";
import { IconButton, Pill } from "../../../ui/buttons";
import { Group, Note, Row } from "../../../ui/rows";
import { Facts } from "../../kit/marks";
import { BadgeTypeForm } from "./BadgeTypeForm";
import {
  movedIds,
  newTypeForm,
  type OfficeView,
  type RunBadgeAction,
  type TypeForm,
  typeBody,
  typeFormOf,
} from "./office";
import { BADGE_KIND_WORDS } from "./tables";
import "./badges.css";

interface BadgeTypesProps {
  office: OfficeView;
  busy: boolean;
  runBadgeAction: RunBadgeAction;
  /** the type that is being made or changed */
  form: TypeForm | undefined;
  /**
   * Takes an updater function as well as a value; close needs that to compare with the form open
   * at that moment, not the one it was drawn with.
   */
  onForm: Dispatch<SetStateAction<TypeForm | undefined>>;
}

export function BadgeTypes({ office, busy, runBadgeAction, form, onForm }: BadgeTypesProps) {
  const { types, canManageTypes } = office;
  /** The answer may come when another type is being changed. */
  const close = () => onForm((now) => (now?.opened === form?.opened ? undefined : now));
  // Sends the whole order, not the step: with a, b, c, moving a by 1 sends b, a, c. At either end
  // movedIds gives undefined and nothing is sent.
  function move(id: string, step: -1 | 1) {
    const ids = movedIds(types, id, step);
    if (ids) void runBadgeAction({ action: "type-order", ids }, "حُفظ الترتيب.");
  }
  // Edit stays usable while busy, so another form can be opened before an answer comes. That is
  // why save and remove hand over close, which leaves a form with a different opened object alone.
  const tools = (type: BadgeType, index: number) => (
    <span className="zv-order">
      <IconButton label="تقديم" icon={<ArrowUp />} disabled={busy || index === 0} onClick={() => move(type.id, -1)} />
      <IconButton
        label="تأخير"
        icon={<ArrowDown />}
        disabled={busy || index === types.length - 1}
        onClick={() => move(type.id, 1)}
      />
      <IconButton label="تعديل" icon={<Pencil />} disabled={!type.canGrant} onClick={() => onForm(typeFormOf(type))} />
    </span>
  );
  return (
    <>
      {!canManageTypes && <Note>أنواع الشارات يديرها المدير العام والمالك.</Note>}
      {canManageTypes && !form && (
        <Pill kind="main" icon={<Plus />} onClick={() => onForm(newTypeForm())}>
          شارة جديدة
        </Pill>
      )}
      {canManageTypes && form && (
        <BadgeTypeForm
          key={form.id}
          form={form}
          busy={busy}
          onForm={onForm}
          onClose={close}
          onSave={() => runBadgeAction(typeBody(form), form.id ? "حُفظت الشارة." : "أُضيفت الشارة.", close)}
          onRemove={() => runBadgeAction({ action: "type-remove", id: form.id }, "أُوقفت الشارة.", close)}
        />
      )}
      <Group title="الشارات وترتيب ظهورها" hint="الأعلى يظهر أولاً بجانب الاسم.">
        {types.map((type, index) => (
          <Row
            key={type.id}
            lead={<BadgeArt type={type} size={26} />}
            title={type.name.ar}
            noI18n="title"
            hint={
              <Facts
                of={[BADGE_KIND_WORDS[type.kind], BADGE_COLOR_NAMES[type.color], type.active ? "مفعّلة" : "موقوفة"]}
              />
            }
            trailing={canManageTypes && tools(type, index)}
          />
        ))}
      </Group>
    </>
  );
}
