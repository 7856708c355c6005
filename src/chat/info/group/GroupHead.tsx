/*
 * Renders the top of the group's info screen and its settings block, both shaped by the same
 * `rights`. Neither keeps state: a tap either asks the parent for another page through `onPage` or
 * calls `details.invite`, whose progress comes back as `view.busy`. Adding and inviting are
 * offered in both places, under the same conditions.
 */
import { Link, Pencil, Search, Share2, ShieldCheck, UserRoundPlus } from "lucide-react";
import { ActionButton, ActionGrid } from "../../../ui/buttons";
import { ChatAvatar } from "../../../ui/ChatAvatar";
import { noI18n } from "../../../ui/noI18n";
import { ProfileHero } from "../../../ui/profile";
import { Group, Row } from "../../../ui/rows";
import { MessageText } from "../../bubble/MessageText";
import type { GroupPage, GroupPartProps } from "./pages";
import { memberCountText } from "./rules";

interface Props extends GroupPartProps {
  onPage(page: GroupPage): void;
}

/**
 * With `mayEdit`, both the pencil and the link for an absent description open the same "edit"
 * page. Without it, a group that has no description shows nothing in that place. Search is the one
 * action that depends on no right.
 */
export function GroupHead({ details, view, rights, onPage, onSearch }: Props & { onSearch(): void }) {
  const { group, memberCount, busy } = view;
  // `mayAdd` is tested apart from `isAdmin`: someone who may add but is no admin gets the add
  // button without the invite button.
  const { isAdmin, mayEdit, mayAdd } = rights;
  return (
    <>
      <ProfileHero
        avatar={<ChatAvatar person={group} group />}
        name={
          <>
            {mayEdit && (
              <button type="button" className="zv-hero-edit" aria-label="تعديل الاسم" onClick={() => onPage("edit")}>
                <Pencil />
              </button>
            )}
            <span {...noI18n(true)}>{group.name}</span>
          </>
        }
      >
        <p data-tpl="">{`مجموعة · ${memberCountText(memberCount)}`}</p>
        {group.description ? (
          <p className="zv-hero-about" dir="auto" {...noI18n(true)}>
            <MessageText text={group.description} />
          </p>
        ) : (
          mayEdit && (
            <button type="button" className="zv-link" onClick={() => onPage("edit")}>
              إضافة وصف للمجموعة
            </button>
          )
        )}
      </ProfileHero>
      <ActionGrid>
        {mayAdd && <ActionButton icon={<UserRoundPlus />} label="إضافة" onClick={() => onPage("add")} />}
        {isAdmin && (
          <ActionButton icon={<Share2 />} label="مشاركة" disabled={busy} onClick={() => void details.invite()} />
        )}
        <ActionButton icon={<Search />} label="بحث" onClick={onSearch} />
      </ActionGrid>
    </>
  );
}

/**
 * Permissions and the invite link need `isAdmin`, while adding needs `mayAdd`. The invite row
 * rests while `view.busy`, so a second tap can't start another request during the first; the rows
 * that merely open a page stay usable.
 */
export function GroupSettings({ details, view, rights, onPage }: Props) {
  const { isAdmin, mayAdd } = rights;
  // With neither right each row would be left out, and the group's title would stand over nothing.
  if (!isAdmin && !mayAdd) return null;
  return (
    <Group title="إعدادات المجموعة">
      {isAdmin && <Row icon={<ShieldCheck />} title="أذونات المجموعة" onClick={() => onPage("permissions")} />}
      {mayAdd && (
        <Row icon={<UserRoundPlus />} title="إضافة أعضاء" hint="من قائمة أصدقائك" onClick={() => onPage("add")} />
      )}
      {isAdmin && (
        <Row
          icon={<Link />}
          title="مشاركة رابط الدعوة"
          hint="أي شخص يفتح الرابط ينضم إلى المجموعة"
          chevron={false}
          disabled={view.busy}
          onClick={() => void details.invite()}
        />
      )}
    </Group>
  );
}
