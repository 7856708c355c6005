/*
 * Draws a group's members under a title that counts them: an optional search field, a row for
 * adding people, and one row per member that unfolds into the actions the viewer may take on that
 * member. The list, the rights and the busy state come in as props, and the actions go out through
 * `details`, which records their outcome in its own view. The one thing kept here besides the
 * confirmation dialog is which row is open. Passing on ownership and removing a member wait for an
 * answer in that dialog; changing a role does not.
 */
import { Crown, ShieldMinus, ShieldPlus, UserRoundMinus, UserRoundPlus } from "lucide-react";
import { type ReactNode, type Ref, useState } from "react";
import type { GroupMember } from "../../../core/records";
import { UserBadges } from "../../../people/badges/UserBadges";
import { Pill } from "../../../ui/buttons";
import { ChatAvatar } from "../../../ui/ChatAvatar";
import { useConfirm } from "../../../ui/Dialog";
import { noI18n } from "../../../ui/noI18n";
import { Row, Section } from "../../../ui/rows";
import { SearchField } from "../../../ui/SearchField";
import { ListBones } from "../../../ui/states";
import type { GroupPage, GroupPartProps } from "./pages";
import { groupRoleLabel, mayActOn, memberCountText, searchMembers } from "./rules";

interface Props extends GroupPartProps {
  ref: Ref<HTMLElement>;
  currentUserId: string;
  /** undefined while the field is hidden */
  search: string | undefined;
  /**
   * The text lives with the parent, so the parent has to hand the new value back through `search`
   * for the field to change.
   */
  onSearch(text: string): void;
  onPage(page: GroupPage): void;
  /** the group belongs to somebody else now */
  onGiven(): void;
}

export function GroupMembers(props: Props) {
  const { ref, details, view, rights, currentUserId, search, onSearch, onPage, onGiven } = props;
  const { members, memberCount, next, busy, details: state } = view;
  // Holding a single id means that opening one row closes the other. An id whose member has left
  // or is filtered out matches no row, so it needs no clean-up.
  const [chosen, setChosen] = useState<string>();
  const { ask, dialog } = useConfirm();
  // Looks through the members loaded so far. Somebody on a page that hasn't been fetched turns up
  // after "load more" has brought them. A hidden field counts as empty text, which matches
  // everybody.
  const shown = searchMembers(members, search ?? "");
  // An open field with nothing typed is "" and not undefined, so the row for adding goes away as
  // soon as the search opens.
  const offersAdding = rights.mayAdd && search === undefined;

  // `giveTo` answers false when the server refuses or another action is running. `onGiven` must
  // wait for true, or the parent would act on a transfer that didn't happen.
  const give = async ({ id, name }: GroupMember) => {
    const text = `ستنتقل الملكية إلى ${name}، وتصبح أنت مشرفاً.`;
    if (!(await ask({ title: "نقل ملكية المجموعة؟", text, ok: "نقل الملكية" }))) return;
    if (await details.giveTo(id)) onGiven();
  };
  // The result isn't needed here: `details` puts the success or error text into its view and reads
  // the list anew.
  const remove = async ({ id, name }: GroupMember) => {
    const text = `سيُزال ${name} من المجموعة. سيتغيّر رابط الدعوة، ولن يعمل القديم بعد الآن.`;
    if (await ask({ title: "إزالة عضو من المجموعة؟", text, ok: "إزالة", danger: true })) await details.remove(id);
  };
  // Counts on `mayActOn` having been asked first. That rules out the owner as a target, so whoever
  // isn't an admin here is a plain member. An owner gets three deeds for each such person, an
  // admin gets just the removal.
  const deedsFor = (member: GroupMember): Deed[] => {
    const isMember = member.groupRole !== "admin";
    return [
      ...(rights.isOwner
        ? [
            {
              label: isMember ? "تعيين مشرفاً" : "إزالة الإشراف",
              icon: isMember ? <ShieldPlus /> : <ShieldMinus />,
              // `void` is enough because a refused action comes back as false and doesn't reject.
              run: () => void details.setRole(member.id, isMember ? "admin" : "member"),
            },
            { label: "نقل الملكية", icon: <Crown />, run: () => void give(member) },
          ]
        : []),
      { label: "إزالة من المجموعة", icon: <UserRoundMinus />, danger: true, run: () => void remove(member) },
    ];
  };

  return (
    <section ref={ref} className="zv-members">
      <Section title={memberCountText(memberCount)}>
        {search !== undefined && (
          <SearchField autoFocus placeholder="ابحث في الأعضاء" value={search} onChange={onSearch} />
        )}
        {members.length > 0 && shown.length === 0 && <p className="zv-empty">لا نتائج.</p>}
        {(offersAdding || shown.length > 0) && (
          <div className="zv-group">
            {offersAdding && (
              <Row
                lead={
                  <span className="zv-members-add">
                    <UserRoundPlus />
                  </span>
                }
                title="إضافة أعضاء"
                onClick={() => onPage("add")}
              />
            )}
            {shown.map((member) => (
              <Member
                key={member.id}
                member={member}
                isMe={member.id === currentUserId}
                deeds={mayActOn(rights, currentUserId, member) ? deedsFor(member) : []}
                isOpen={member.id === chosen}
                onToggle={() => setChosen(member.id === chosen ? undefined : member.id)}
                busy={busy}
              />
            ))}
          </div>
        )}
        {members.length === 0 && state === "coming" && <ListBones rows={4} />}
        {state === "failed" && <Pill onClick={() => void details.load()}>إعادة المحاولة</Pill>}
        {next !== undefined && (
          <Pill disabled={busy} onClick={() => void details.loadMore()}>
            تحميل المزيد
          </Pill>
        )}
      </Section>
      {dialog}
    </section>
  );
}

/**
 * One button in an unfolded row. The label doubles as the React key, so two deeds of one member
 * must not share it.
 */
interface Deed {
  label: string;
  icon: ReactNode;
  /**
   * Changes the look of the button and nothing else; a question before the deed has to be asked
   * inside `run`.
   */
  danger?: boolean;
  run(): void;
}

interface MemberProps {
  member: GroupMember;
  isMe: boolean;
  /**
   * Empty when the viewer may do nothing to this member, and then the row can't be pressed or
   * unfolded.
   */
  deeds: Deed[];
  /**
   * Decided by the parent, since opening one row has to close the one open before.
   */
  isOpen: boolean;
  onToggle(): void;
  busy: boolean;
}

/**
 * A row and, below it, its buttons while it is open. They stay open while an action runs, but
 * disabled.
 */
function Member({ member, isMe, deeds, isOpen, onToggle, busy }: MemberProps) {
  const { name, username, groupRole } = member;
  const role = groupRoleLabel(groupRole);
  // Without deeds, `expanded` and `onClick` are both undefined, so the row is not offered as
  // something that opens.
  const canUnfold = deeds.length > 0;
  return (
    <>
      <Row
        lead={<ChatAvatar person={member} />}
        title={
          isMe ? (
            "أنت"
          ) : (
            <span className="zv-members-name">
              <span dir="auto" {...noI18n(true)}>
                {name}
              </span>
              <UserBadges still person={member} />
            </span>
          )
        }
        hint={username && `@${username}`}
        hintDir="ltr"
        noI18n="hint"
        trailing={
          role && (
            <span className={groupRole === "owner" ? "zv-role zv-lean" : "zv-role zv-lean is-second"}>{role}</span>
          )
        }
        expanded={canUnfold ? isOpen : undefined}
        onClick={canUnfold ? onToggle : undefined}
      />
      {canUnfold && isOpen && (
        <div className="zv-deeds">
          {deeds.map(({ label, icon, danger, run }) => (
            <button
              key={label}
              type="button"
              className={danger ? "is-danger" : undefined}
              disabled={busy}
              onClick={run}
            >
              {icon}
              {label}
            </button>
          ))}
        </div>
      )}
    </>
  );
}
