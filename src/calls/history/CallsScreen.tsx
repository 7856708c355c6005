/*
 * Asks the server for the account's calls and shows them grouped by day, narrowed by a filter tab
 * and a name search. The rows come from one question, which is asked again after a deletion, when
 * the page becomes visible and when a live call event arrives. The set of chosen ids drives the
 * rest: while it holds something, the selection bar replaces the offers, the clear button goes and
 * the back action empties the set. Deleting the chosen calls and clearing the history both run
 * through `hide`.
 */
import { CalendarClock, ChevronDown, Phone, PhoneCall, UsersRound } from "lucide-react";
import { useEffect, useState } from "react";
import { api, device } from "../../core/app";
import { undoAll } from "../../core/events";
import { openGroupCallPicker } from "../../core/media";
import { useBackAction } from "../../ui/back";
import { PageHeader, TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { useStepBack } from "../../ui/layers";
import { Group, Note, Row } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { EmptyState, ListBones } from "../../ui/states";
import { useQuestion } from "../../ui/useQuestion";
import { CallRow } from "./CallRow";
import { MutualCallbackPanel } from "./MutualCallbackPanel";
import { CALL_FILTERS, type CallFilter, type CallHistoryRow, groupCalls } from "./rules";
import "./CallsScreen.css";

interface CallsScreenProps {
  accountId: string;
  onBack(): void;
  notify(text: string): void;
}

/** Every call of the account, by day. */
export function CallsScreen({ accountId, onBack, notify }: CallsScreenProps) {
  // `rows` is undefined until an answer has come, which is not the same as an empty list: the
  // first shows bones or the error, the second the advice on how to begin.
  const {
    answer: rows,
    error,
    load,
  } = useQuestion(async () => (await api<{ calls: CallHistoryRow[] }>("/calls", { action: "history" })).calls);
  // The function itself is passed, so React calls it once for the first value. It is kept as state
  // because the day headings are reckoned from it.
  const [now, setNow] = useState(device.clock.now);
  const [filter, setFilter] = useState<CallFilter>("all");
  const [search, setSearch] = useState("");
  // Ids, not rows, so a choice outlasts a reload. It also outlasts a change of filter or search: a
  // chosen call that is out of sight still counts and is still sent by `hide`.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(new Set());
  const [isClearing, setClearing] = useState(false);

  // Calls begin and end above this page, and it may lie open for a night.
  useEffect(() => {
    // Both are renewed together. With only the list renewed, a page left open past midnight would
    // go on calling yesterday's calls today's.
    const look = () => {
      setNow(device.clock.now());
      void load();
    };
    // Both listeners are taken down by one cleanup when the page closes or `load` changes.
    return undoAll([
      device.page.onVisibility((isVisible) => isVisible && look()),
      device.events.listen("live", ({ t }) => t === "call" && look()),
    ]);
  }, [load]);

  // Derived from the set rather than stored, so unpicking the last call ends the choice by itself.
  const isChoosing = chosen.size > 0;
  const leaveChoice = () => setChosen(new Set());
  // While calls are chosen, back gives up the choice; only without one does it leave the page.
  useBackAction(isChoosing ? leaveChoice : onBack);
  useStepBack(isChoosing, leaveChoice);

  // Toggles one id. React compares state by reference, so the change is made on a copy; changing
  // `chosen` itself would draw nothing new.
  function choose(id: string): void {
    const next = new Set(chosen);
    // `delete` tells whether the id was there. With a and b chosen, b is removed and that is all;
    // c isn't found and is added.
    if (!next.delete(id)) next.add(id);
    setChosen(next);
  }

  // Hides the given calls, or the whole history when `ids` is left out. The two buttons differ in
  // nothing else.
  async function hide(ids?: string[]): Promise<void> {
    try {
      await api("/calls", { action: "hide-calls", ids });
    } catch {
      // The choice and the dialog stay as they are after a failure, so the same press can be tried
      // again.
      notify("تعذر حذف المكالمات الآن");
      return;
    }
    // Reached only once the server has agreed. The rows aren't removed here: they go when the
    // reload below brings the new list.
    leaveChoice();
    setClearing(false);
    notify(ids ? "حُذفت المكالمات المحددة من سجلك" : "تم مسح سجل المكالمات");
    await load();
  }

  // Before the first answer this groups an empty list. That no day is left can mean no calls or no
  // match, so the empty page also looks at `rows.length`.
  const days = groupCalls(rows ?? [], filter, search, now);
  return (
    <div className="zv-page calls-screen">
      <PageHeader
        title="سجل المكالمات"
        subtitle="مكالماتك الصوتية والمرئية"
        end={
          !isChoosing &&
          rows !== undefined &&
          rows.length > 0 && (
            <Pill mini onClick={() => setClearing(true)}>
              مسح السجل
            </Pill>
          )
        }
      />
      {isChoosing ? (
        <div className="zv-selbar">
          <Row
            title={`تم تحديد ${chosen.size}`}
            hint="اضغط على مكالمة لإضافتها أو إزالتها"
            trailing={
              <>
                <Pill mini kind="danger" onClick={() => void hide([...chosen])}>
                  حذف
                </Pill>
                <Pill mini onClick={leaveChoice}>
                  إلغاء
                </Pill>
              </>
            }
          />
        </div>
      ) : (
        <Offers key={accountId} hasAccount={accountId !== ""} />
      )}
      <SearchField
        className="zv-field"
        placeholder="ابحث بالاسم"
        aria-label="ابحث بالاسم"
        value={search}
        onChange={setSearch}
      />
      <TabBar tabs={CALL_FILTERS} value={filter} onChange={setFilter} label="تصفية" />
      {!rows && !error && <ListBones />}
      {!rows && error && (
        <EmptyState
          icon={<Phone />}
          title="تعذر تحميل السجل."
          action={
            <Pill kind="main" onClick={() => void load()}>
              إعادة المحاولة
            </Pill>
          }
        />
      )}
      {rows && days.length === 0 && (
        <EmptyState
          icon={<PhoneCall />}
          title={
            rows.length > 0
              ? "لا توجد مكالمات مطابقة."
              : "لا توجد مكالمات بعد. افتح محادثة مع صديق واضغط على أيقونة الاتصال."
          }
        />
      )}
      {days.map(({ day, rows }) => (
        <Group key={`${day} ${rows[0]?.id}`} title={day}>
          {rows.map((row) => (
            <CallRow key={row.id} row={row} isChosen={isChoosing ? chosen.has(row.id) : undefined} onChoose={choose} />
          ))}
        </Group>
      ))}
      {isClearing && (
        <Dialog title="مسح سجل المكالمات؟" onClose={() => setClearing(false)}>
          <Note>تمسح كل المكالمات من سجلك؟ لن يتأثر سجل الطرف الآخر.</Note>
          <Actions>
            <Pill kind="danger" onClick={() => void hide()}>
              مسح السجل
            </Pill>
            <Pill onClick={() => setClearing(false)}>إلغاء</Pill>
          </Actions>
        </Dialog>
      )}
    </div>
  );
}

/**
 * The page keys this by account, so another account begins with the panel folded. It is also
 * unmounted while calls are chosen, which folds the panel and ends its watching.
 */
function Offers({ hasAccount }: { hasAccount: boolean }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <div className="zv-acts">
        <button type="button" className="zv-act gc-new" onClick={openGroupCallPicker}>
          <span className="zv-act-ico" aria-hidden="true">
            <UsersRound />
          </span>
          <b>مكالمة جماعية جديدة</b>
        </button>
        {hasAccount && (
          <button
            type="button"
            className={isOpen ? "zv-act is-on" : "zv-act"}
            aria-expanded={isOpen}
            onClick={() => setOpen(!isOpen)}
          >
            <span className="zv-act-ico" aria-hidden="true">
              <CalendarClock />
            </span>
            <b>الاتصال عند التفرغ</b>
            <ChevronDown className="zv-chev zv-fold" />
          </button>
        )}
      </div>
      {isOpen && <MutualCallbackPanel />}
    </>
  );
}
