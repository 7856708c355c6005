/*
 * Shows the app's interface parts with sample data, grouped into boards, so that their variants
 * can be looked at side by side. boards at the end maps a name to a component, and alone marks the
 * ones that take the whole screen. Labels mostly go through say, which picks Arabic or English
 * while rendering. What a board remembers lives in its own React state and is gone once it
 * unmounts.
 */
import {
  Bell,
  BellOff,
  Camera,
  CircleUserRound,
  Database,
  Flag,
  Folder,
  Gauge,
  Images,
  LockKeyhole,
  LogOut,
  MessageCircle,
  Phone,
  Pin,
  Search,
  Star,
  Trash2,
  UserRoundPlus,
  Users,
  Video,
} from "lucide-react";
import { type ComponentType, useEffect, useEffectEvent, useState } from "react";
import { Avatar } from "../../src/ui/Avatar";
import { BootSplash } from "../../src/ui/BootSplash";
import { BackButton, BellButton, PageHeader, TabBar, TabHeader, TopBar } from "../../src/ui/bars";
import { ActionButton, ActionGrid, IconButton, Pill } from "../../src/ui/buttons";
import { ChatAvatar } from "../../src/ui/ChatAvatar";
import { CountryFlag } from "../../src/ui/CountryFlag";
import { Dialog, useConfirm } from "../../src/ui/Dialog";
import { ErrorBoundary } from "../../src/ui/ErrorBoundary";
import { Actions, Field, TextArea } from "../../src/ui/fields";
import { FlagText, SyrianFlag, SyrianFlagIcon } from "../../src/ui/flags";
import { InfoSheet, ProfileCard, ProfileHero, StatGrid } from "../../src/ui/profile";
import { Choices, FlatGroup, Group, Note, Panel, PanelSection, Row, Section, SubHeading } from "../../src/ui/rows";
import { EmptyState, LoadingIndicator, Skeleton } from "../../src/ui/states";
import { Scenes } from "./scenes";

interface Board {
  /**
   * A component and not a ready element, so a board can use hooks and starts with fresh state at
   * each mount.
   */
  Page: ComponentType;
  /** covers the screen: shown only when asked for */
  alone?: boolean;
}

/**
 * Reads the document at each call and is not React state, so a change of language shows only once
 * a board renders again. Calling say at module level would fix the language at load.
 */
const isArabic = () => document.documentElement.lang === "ar";
const say = (arabic: string, english: string) => (isArabic() ? arabic : english);
/**
 * One shared handler for controls that are here to be looked at and lead nowhere.
 */
const nothing = () => {};

/**
 * Has no avatarUrl of its own; Profiles adds one by spreading this object, so that the shared
 * sample stays as it is.
 */
const layan = { name: "ليان الخطيب", username: "layan.kh", countryCode: "SY" };
/**
 * The image lies in the address itself, so showing it needs no request to a server. The encoding
 * is needed because a bare "#" from the colors would start a URL fragment and cut the SVG short.
 */
const picture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="#27406b" d="M0 0h9v9H0z"/><circle cx="5" cy="4" r="2.4" fill="#d8dbe2"/></svg>')}`;

/**
 * Shows list rows in their variants. The state is there to make the mute switch, the expanding
 * row, the quality choice and the friend selection respond to clicks; the other rows are fixed.
 */
function Rows() {
  // Starts switched on, in keeping with the hint that says until when it is muted. That hint is
  // fixed text and doesn't follow the switch.
  const [muted, setMuted] = useState(true);
  const [open, setOpen] = useState(false);
  const [quality, setQuality] = useState("original");
  // A list, because several friends can be chosen at once, whereas quality holds a single id.
  const [chosen, setChosen] = useState(["sara"]);
  // Takes out an id that is chosen and appends one that isn't: from ["sara"], a click on omar
  // gives ["sara", "omar"] and a click on sara gives an empty list. It builds a new array each
  // time, since React skips the update when it gets the same one back.
  const toggle = (id: string) =>
    setChosen((ids) => (ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]));
  // The rows differ in the props they get: starred messages has a value but no onClick, app lock
  // is disabled with checked set to false, and one quality option is disabled. Of the two friends,
  // sara has a picture and omar an empty avatarUrl, so ChatAvatar is seen both ways. Two rows
  // stand outside a Group, which shows how a row looks by itself.
  return (
    <>
      <PageHeader title={say("الإعدادات", "Settings")} subtitle={say("خصص تجربتك في ZORVA", "Make ZORVA yours")} />
      <Group>
        <Row
          icon={<CircleUserRound />}
          title={say("الحساب", "Account")}
          hint={say("الاسم واسم المستخدم والبريد وتسجيل الخروج", "Name, username, email and signing out")}
          onClick={nothing}
        />
        <Row icon={<Images />} title={say("الوسائط والملفات", "Media and files")} value="12+" onClick={nothing} />
        <Row icon={<Bell />} title={say("آخر المنشورات", "Latest posts")} badge={128} onClick={nothing} />
        <Row icon={<Star />} title={say("الرسائل المميّزة بنجمة", "Starred messages")} value={say("لا شيء", "None")} />
        <Row
          icon={<BellOff />}
          title={say("كتم الإشعارات", "Mute notifications")}
          hint={say("مكتوم حتى 12 حزيران، 11:00 م", "Muted until 12 June, 11:00 PM")}
          checked={muted}
          onClick={() => setMuted(!muted)}
        />
        <Row
          icon={<Folder />}
          title={say("نقل إلى مجلد", "Move to a folder")}
          expanded={open}
          onClick={() => setOpen(!open)}
        />
        <Row icon={<LockKeyhole />} title={say("قفل التطبيق", "App lock")} disabled checked={false} onClick={nothing} />
      </Group>
      <Choices
        label={say("جودة الإرسال", "Sending quality")}
        value={quality}
        onChange={setQuality}
        options={[
          { id: "original", icon: <Gauge />, title: say("الأصلية", "Original"), hint: say("كما هي", "As it is") },
          { id: "small", icon: <Database />, title: say("اقتصادية", "Small"), hint: say("أقل بيانات", "Less data") },
          { id: "none", icon: <Camera />, title: say("غير متاح", "Not available"), disabled: true },
        ]}
      />
      <Group
        title={say("اختر أصدقاء", "Choose friends")}
        hint={say("يمكنك اختيار أكثر من واحد.", "Choose as many as you like.")}
      >
        {["sara", "omar"].map((id) => (
          <Row
            key={id}
            lead={<ChatAvatar person={{ avatarUrl: id === "sara" ? picture : "" }} />}
            title={id === "sara" ? "سارة العلي" : "Omar Haddad"}
            titleDir="auto"
            hint={`@${id}`}
            hintDir="ltr"
            noI18n="text"
            multi
            selected={chosen.includes(id)}
            onClick={() => toggle(id)}
          />
        ))}
      </Group>
      <Row icon={<UserRoundPlus />} title={say("دعوة الأصدقاء", "Invite friends")} onClick={nothing} />
      <Row
        className="is-hot"
        icon={<UserRoundPlus />}
        title={say("طلبات الصداقة", "Friend requests")}
        hint={say("أشخاص يريدون إضافتك", "People who want to add you")}
        badge={1}
        onClick={nothing}
      />
      <Group>
        <Row tone="danger" icon={<LogOut />} title={say("تسجيل الخروج", "Sign out")} onClick={nothing} />
        <Row
          tone="danger"
          icon={<Trash2 />}
          title={say("حذف حسابي", "Delete my account")}
          chevron={false}
          onClick={nothing}
        />
      </Group>
    </>
  );
}

/**
 * Keeps no state: the fields get a defaultValue and not a value, so what is typed needs no handler
 * here. The buttons have no handlers either.
 */
function Forms() {
  // The username is marked invalid and its error note is fixed text, so the refused look is there
  // from the start without any check being run. The five tools are keyed by their icon's
  // displayName because they share one label; the same icon listed twice would give a duplicate
  // key.
  return (
    <>
      <TabHeader
        title={say("تعديل الحساب", "Edit account")}
        action={<IconButton label="بحث" icon={<Search />} />}
        subtitle={say("ما يراه أصحابك", "What your friends see")}
      />
      <PanelSection
        title={say("عنك", "About you")}
        hint={say("الاسم يظهر لأصدقائك.", "Your name is shown to friends.")}
      >
        <Field label={say("الاسم الظاهر", "Display name")} defaultValue={layan.name} dir="auto" />
        <Field label={say("اسم المستخدم", "Username")} defaultValue={layan.username} dir="ltr" aria-invalid />
        <Note tone="error">{say("اسم المستخدم محجوز.", "This username is taken.")}</Note>
        <TextArea label={say("نبذة", "Bio")} placeholder={say("سطر عنك", "A line about you")} rows={3} />
        <SubHeading>{say("رمز القفل", "Lock code")}</SubHeading>
        <Field code inputMode="numeric" aria-label="PIN" defaultValue="4821" />
        <Actions>
          <Pill kind="main">{say("حفظ", "Save")}</Pill>
          <Pill>{say("إلغاء", "Cancel")}</Pill>
        </Actions>
      </PanelSection>
      <label className="zv-search">
        <Search />
        <input type="search" placeholder={say("ابحث في المحادثات", "Search chats")} />
      </label>
      <Section title={say("الأزرار", "Buttons")} end={<Pill mini>{say("تعديل", "Edit")}</Pill>}>
        <div className="kit-flow">
          <Pill kind="main" icon={<Phone />}>
            {say("اتصال", "Call")}
          </Pill>
          <Pill kind="danger">{say("حظر", "Block")}</Pill>
          <Pill disabled>{say("انتظر", "Wait")}</Pill>
          <Pill mini kind="main">
            {say("قبول", "Accept")}
          </Pill>
          <Pill mini kind="danger" icon={<Trash2 />}>
            {say("حذف", "Delete")}
          </Pill>
          <IconButton label="اتصال" icon={<Phone />} />
          <IconButton label="اتصال" icon={<Video />} tone="main" />
          <IconButton label="حذف" icon={<Trash2 />} tone="danger" />
          <button type="button" className="zv-link">
            {say("فتح أصدقائي", "Open my friends")}
          </button>
        </div>
      </Section>
      <ActionGrid>
        <ActionButton icon={<Phone />} label={say("مكالمة صوتية", "Voice call")} />
        <ActionButton icon={<Video />} label={say("مكالمة مرئية", "Video call")} disabled />
        <ActionButton icon={<BellOff />} label={say("كتم", "Mute")} on />
      </ActionGrid>
      <ActionGrid grid>
        {[Camera, Images, Pin, Flag, Star].map((Icon) => (
          <ActionButton key={Icon.displayName} icon={<Icon />} label={say("أداة", "Tool")} />
        ))}
      </ActionGrid>
      <Panel>
        <SubHeading>{say("ملاحظات الفريق", "Staff notes")}</SubHeading>
        <FlatGroup>
          <Row title={say("تواصلنا معه", "We wrote to them")} hint="سارة · أمس" />
          <Row title={say("بانتظار الرد", "Waiting for an answer")} hint="عمر · اليوم" />
        </FlatGroup>
      </Panel>
    </>
  );
}

/**
 * Shows profile cards, tab bars, statistics, avatars and flags. The second card leaves out the
 * badge, email, bio and onClick, so the card is seen both full and sparse.
 */
function Profiles() {
  // Holds the id of the chosen tab and must equal the first item of one of the tuples below. The
  // optional third item is a number, given for one of the two tabs.
  const [tab, setTab] = useState("chats");
  // Starts on the fifth of six tabs, so the longer bar is seen with its choice away from the
  // beginning.
  const [many, setMany] = useState("stickers");
  // The avatars include people with a frame but no picture, with a picture address but no frame,
  // and with no fields at all, once as a person and once as a group. Avatar and ChatAvatar
  // therefore have to cope with absent fields. The flag text holds the same flag twice, in the
  // middle and at the end, so replacing just the first one would show.
  return (
    <>
      <TopBar lead={<BackButton onClick={nothing} />} bell={<BellButton dot onClick={nothing} />} />
      <ProfileCard
        avatar={<Avatar person={{ ...layan, avatarUrl: picture }} large />}
        name={layan.name}
        badge={say("عضو", "Member")}
        handle={`@${layan.username}`}
        email="layan@example.org"
        bio="قهوة، بحر، وكتاب ما خلص"
        raw
        onClick={nothing}
      />
      <ProfileCard avatar={<Avatar person={{ name: "Omar" }} />} name="Omar" handle="@omar" raw />
      <TabBar
        label="الرسائل وأصدقائي"
        value={tab}
        onChange={setTab}
        tabs={[
          ["chats", say("الرسائل", "Messages"), 150],
          ["people", say("أصدقائي", "My friends")],
        ]}
      />
      <TabBar
        label="الأقسام"
        value={many}
        onChange={setMany}
        tabs={["media", "files", "links", "voice", "stickers", "places"].map((id) => [
          id,
          say(`قسم ${id}`, `Part ${id}`),
        ])}
      />
      <StatGrid
        cells={[
          { icon: <Users />, value: "48", label: say("صديق", "Friends"), onClick: nothing },
          { icon: <MessageCircle />, value: "12", label: say("مجموعة", "Groups") },
          { icon: <Star />, value: "7", label: say("شارة", "Badges"), disabled: true },
        ]}
      />
      <Section title={say("الصور", "Avatars")}>
        <div className="kit-flow">
          {["hilal", "bronze", "gold", "neon"].map((frame) => (
            <Avatar key={frame} person={{ name: frame, frame, countryCode: "TR" }} />
          ))}
          <Avatar person={{ name: "هبة", avatarUrl: "/missing.webp" }} />
          <ChatAvatar person={{}} />
          <ChatAvatar person={{ frame: "gold" }} />
          <ChatAvatar person={{}} group />
        </div>
      </Section>
      <Section title={say("الأعلام", "Flags")}>
        <div className="kit-flow">
          <CountryFlag code="SY" />
          <CountryFlag code="TR" />
          <CountryFlag code="CH" size="sm" />
          <SyrianFlagIcon size={44} />
          <SyrianFlag className="kit-flag" />
          <b>
            <FlagText text="سارة 🇸🇾 العلي 🇸🇾" />
          </b>
        </div>
      </Section>
    </>
  );
}

/**
 * Puts loading, placeholder, empty and failed states in one column. The boundary encloses Broken
 * alone, so its error stops there; without that boundary React would take down the rest of this
 * board as well.
 */
function States() {
  return (
    <>
      <section className="v2-card">
        <LoadingIndicator label={say("جارٍ فتح القسم…", "Opening the section…")} />
      </section>
      <Skeleton block rows={4} />
      <EmptyState
        icon={<MessageCircle />}
        title={say("لا رسائل هنا", "No messages here")}
        hint={say("اختر واحداً من أصدقائك لتراسله.", "Choose one of your friends to write to.")}
        action={<Pill kind="main">{say("فتح أصدقائي", "Open my friends")}</Pill>}
      />
      <ErrorBoundary scope="kit" variant="inline" onHome={nothing}>
        <Broken />
      </ErrorBoundary>
    </>
  );
}

/**
 * Throws while rendering, because a React error boundary catches errors from rendering but not
 * from event handlers. The return type never still lets it be used as a component. Both the states
 * and the crash board rely on it.
 */
function Broken(): never {
  throw new Error("a fault of the kit page");
}

/**
 * Shows the info sheet with a profile, actions and rows inside. The footer is handed over as a
 * prop, apart from the children, so InfoSheet decides where it goes.
 */
function Sheet() {
  return (
    <InfoSheet
      title={say("معلومات المحادثة", "Chat info")}
      subtitle="سارة العلي"
      raw
      onBack={nothing}
      footer={<Footer />}
    >
      <ProfileHero
        avatar={<ChatAvatar person={{ avatarUrl: picture }} />}
        onAvatar={nothing}
        avatarLabel="الصورة"
        name="سارة العلي"
      >
        <p>
          <bdi dir="ltr">@sara.ali</bdi>
        </p>
        <p className="zv-state is-on">{say("متصل الآن", "Online now")}</p>
      </ProfileHero>
      <ActionGrid>
        <ActionButton icon={<Phone />} label={say("مكالمة صوتية", "Voice call")} />
        <ActionButton icon={<Video />} label={say("مكالمة مرئية", "Video call")} />
        <ActionButton icon={<Search />} label={say("بحث", "Search")} />
      </ActionGrid>
      <Group>
        <Row icon={<Images />} title={say("الوسائط والملفات", "Media and files")} value="12+" onClick={nothing} />
        <Row icon={<Pin />} title={say("الرسائل المثبتة", "Pinned messages")} value="2" onClick={nothing} />
      </Group>
    </InfoSheet>
  );
}

/**
 * Shared by Sheet and FormDialog, so a change here shows on both. Its buttons have no handlers.
 */
function Footer() {
  return (
    <Actions>
      <Pill kind="main">{say("حفظ", "Save")}</Pill>
      <Pill>{say("إعادة الضبط", "Reset")}</Pill>
    </Actions>
  );
}

/**
 * Asks for confirmation as soon as it mounts and writes the answer into a note. useConfirm gives
 * both halves: ask, whose result is awaited, and dialog, which has to be in the returned tree for
 * the question to appear.
 */
function Question() {
  const { ask, dialog } = useConfirm();
  const [answer, setAnswer] = useState("");
  // As an effect event it can use the current ask without being a dependency of the effect. The
  // effect can so keep its empty list and doesn't ask again when a render brings a new ask.
  const start = useEffectEvent(async () => {
    const accepted = await ask({
      title: say("حذف المحادثة؟", "Delete this chat?"),
      text: say(
        "ستختفي كل الرسائل الحالية من هذه المحادثة عندك فقط، ولن تتأثر نسخة الطرف الآخر.",
        "All messages in this chat disappear for you only. The other person keeps theirs.",
      ),
      ok: say("حذف المحادثة", "Delete chat"),
      cancel: say("إلغاء", "Cancel"),
      danger: true,
    });
    // Reached only after the question is answered; until then the note is empty. The two words
    // don't go through say, so they read the same in both languages.
    setAnswer(accepted ? "Accepted" : "Refused");
  });
  // Asking during render would be a side effect and would repeat with each render, including the
  // one that setAnswer causes. React's StrictMode runs a mount effect twice in development, so
  // there the question would be asked twice.
  useEffect(() => {
    start();
  }, []);
  // Rows lies underneath, so that the dialog is seen over a full page and not over an empty one.
  return (
    <>
      <Rows />
      <Note>{answer}</Note>
      {dialog}
    </>
  );
}

/**
 * Shows a dialog that holds a form. It is rendered without a condition and onClose does nothing,
 * so closing has no effect here.
 */
function FormDialog() {
  // Holds the id of the chosen kind of group, despite its name: "a" for private, which is chosen
  // at first, and "b" for public.
  const [quality, setQuality] = useState("a");
  // The error about the missing name is fixed text; it is there from the start and stays when a
  // name is typed.
  return (
    <Dialog title={say("مجموعة جديدة", "New group")} onClose={nothing}>
      <Note>{say("اختر اسماً يعرفه الجميع.", "Choose a name that everyone knows.")}</Note>
      <Field label={say("اسم المجموعة", "Group name")} />
      <Choices
        label="النوع"
        value={quality}
        onChange={setQuality}
        options={[
          { id: "a", title: say("خاصة", "Private"), hint: say("بالدعوة فقط", "By invitation only") },
          { id: "b", title: say("عامة", "Public") },
        ]}
      />
      <Row icon={<Camera />} title={say("صورة المجموعة", "Group photo")} onClick={nothing} />
      <Note tone="error">{say("الاسم مطلوب.", "A name is required.")}</Note>
      <Footer />
    </Dialog>
  );
}

/**
 * Each key is the name of a board. A new board whose part covers the screen needs alone, or it
 * would lie over whatever is shown beside it.
 */
export const boards: Record<string, Board> = {
  rows: { Page: Rows },
  forms: { Page: Forms },
  profiles: { Page: Profiles },
  states: { Page: States },
  sheet: { Page: Sheet, alone: true },
  question: { Page: Question, alone: true },
  dialog: { Page: FormDialog, alone: true },
  scenes: { Page: Scenes, alone: true },
  boot: { Page: () => <BootSplash />, alone: true },
  crash: {
    // Unlike the boundary in States, this one gets no scope, variant or onHome, so it shows what
    // ErrorBoundary does by default when the whole page inside it fails.
    Page: () => (
      <ErrorBoundary>
        <Broken />
      </ErrorBoundary>
    ),
    alone: true,
  },
};
