/*
 * The settings page for tones: general ones at the top, those of single friends below. `prefs` is
 * the one state that pickers and lists share; choices pass through `chooseTone` or `forgetPerson`,
 * which give the next preferences, and then through `save`. `kind` and `personId` say which dialog
 * is open. The two hooks at the end fetch what the page can't know by itself: friends when none
 * were given, and whether a call may fill the locked screen.
 */
import { MessageCircle, MonitorSmartphone, Phone } from "lucide-react";
import { Fragment, useEffect, useState } from "react";
import { api, device } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import type { Person, SocialGraph } from "../../core/records";
import { Group, Row, Section } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { findFriends, ownTones } from "./friends";
import { readTonePrefs, saveTonePrefs } from "./kept";
import { PersonTones } from "./PersonTones";
import { TelecomToggle } from "./TelecomToggle";
import { TonePicker } from "./TonePicker";
import { chooseTone, forgetPerson, type ToneKind, type TonePrefs, toneLabel } from "./tones";

/** The tones for everyone, then those for single friends. */
export function TonesSettings({ friends: given }: { friends: Person[] }) {
  const friends = useFriends(given);
  // The function itself is passed, not its result, so the stored preferences are read only on the
  // first render.
  const [prefs, setPrefs] = useState(readTonePrefs);
  const [kind, setKind] = useState<ToneKind>();
  const [personId, setPersonId] = useState<string>();
  const mayFillScreen = useCallScreen();

  // The page changes at once and doesn't wait for the phone. A failed save is not shown, and the
  // choice stays visible.
  const save = (next: TonePrefs) => {
    setPrefs(next);
    saveTonePrefs(next).catch(() => {
      // The phone gets it at the next start.
    });
  };

  return (
    <>
      <Group title="النغمة العامة" hint="تُسمع حتى لو كان زورفا مغلقاً، بشرط أن يكون الهاتف متصلاً بالإنترنت.">
        <Row
          icon={<Phone />}
          title="نغمة المكالمات"
          hint={toneLabel(prefs.call, prefs)}
          onClick={() => setKind("call")}
        />
        <Row
          icon={<MessageCircle />}
          title="نغمة الرسائل"
          hint={toneLabel(prefs.message, prefs)}
          onClick={() => setKind("message")}
        />
      </Group>
      {!mayFillScreen && (
        <Group
          title="ظهور المكالمة على الشاشة"
          hint="لكي تظهر المكالمة الواردة على شاشة القفل والتطبيق مغلق، اسمح لزورفا بعرض الإشعارات بملء الشاشة."
        >
          <Row
            icon={<MonitorSmartphone />}
            title="فتح الإعدادات"
            onClick={() => void ZorvaRuntime.openCallScreenSettings()}
          />
        </Group>
      )}
      <TelecomToggle />
      <People friends={friends} prefs={prefs} onOpen={setPersonId} />
      {kind && (
        <TonePicker
          kind={kind}
          value={prefs[kind]}
          prefs={prefs}
          title={kind === "call" ? "نغمة المكالمات" : "نغمة الرسائل"}
          resetLabel="افتراضي الجهاز"
          onPick={(spec, title) => {
            // Without a `personId` the choice counts for everyone; the dialog for one person adds
            // it below.
            save(chooseTone(prefs, { kind, spec, title }));
            setKind(undefined);
          }}
          onClose={() => setKind(undefined)}
        />
      )}
      {personId && (
        <PersonTones
          name={friends.find(({ id }) => id === personId)?.name}
          own={prefs.people[personId]}
          prefs={prefs}
          onChoose={(choice) => save(chooseTone(prefs, { ...choice, personId }))}
          onReset={() => save(forgetPerson(prefs, personId))}
          onClose={() => setPersonId(undefined)}
        />
      )}
    </>
  );
}

interface PeopleProps {
  friends: Person[];
  prefs: TonePrefs;
  onOpen(id: string): void;
}

/**
 * Lists people with tones of their own first, then the friends that match the search. Someone can
 * appear in both lists, and either row opens the same dialog.
 */
function People({ friends, prefs, onOpen }: PeopleProps) {
  const [search, setSearch] = useState("");
  // A person who is no longer a friend can still have a tone and then comes without a name, so the
  // row shows a general word instead.
  const own = ownTones(prefs, friends);
  const found = findFriends(friends, search);
  return (
    <Section title="نغمة خاصة بشخص">
      {own.length > 0 && (
        <div className="zv-group">
          {own.map(({ id, name, tones }) => (
            <Row
              key={id}
              title={name ?? "صديق"}
              noI18n={name ? "title" : undefined}
              hint={tones.map((tone, index) => (
                <Fragment key={tone}>
                  {index > 0 && " · "}
                  <span>{tone}</span>
                </Fragment>
              ))}
              onClick={() => onOpen(id)}
            />
          ))}
        </div>
      )}
      <SearchField
        aria-label="ابحث عن صديق"
        placeholder="ابحث عن صديق لتخصيص نغمته"
        value={search}
        onChange={setSearch}
      />
      <div className="zv-group">
        {found.length === 0 && <Row title="لا يوجد أصدقاء مطابقون." />}
        {found.map(({ id, name, username }) => (
          <Row
            key={id}
            title={name}
            noI18n="text"
            hint={username && `@${username}`}
            hintDir="ltr"
            onClick={() => onOpen(id)}
          />
        ))}
      </div>
    </Section>
  );
}

/** The friends that the app knows, or else those that the server tells. */
function useFriends(given: Person[]): Person[] {
  const [loaded, setLoaded] = useState<Person[]>([]);
  // The effect depends on this flag rather than on the array, so a parent that passes a new array
  // on each render doesn't cause another request.
  const isEmpty = given.length === 0;
  useEffect(() => {
    if (!isEmpty) return;
    // Marks an answer as too late: after unmounting, or once the app has friends to give, the
    // cleanup sets it and the result is dropped.
    let gone = false;
    api<SocialGraph>("/social").then(
      ({ friends }) => gone || setLoaded(friends ?? []),
      () => {}, // the list stays empty
    );
    return () => {
      gone = true;
    };
  }, [isEmpty]);
  // Friends given later win over loaded ones, even if both are there.
  return isEmpty ? loaded : given;
}

/**
 * Whether a call may fill the locked screen, asked anew when the person comes back from the phone's settings. Where the
 * phone doesn't say, it may.
 */
function useCallScreen(): boolean {
  // Starts as true so that the hint to open the settings doesn't flash up before the phone has
  // answered. In a browser, and when the question fails at first, it stays true.
  const [mayFill, setMayFill] = useState(true);
  useEffect(() => {
    if (!isNativeShell()) return;
    // A failed repeat keeps the last known answer.
    const read = () =>
      ZorvaRuntime.callScreenStatus().then(
        ({ fullScreen }) => setMayFill(fullScreen === true),
        () => {}, // there is nothing to offer
      );
    void read();
    // Coming back from the settings makes the page visible again, which is the moment the
    // permission may have changed. Hiding the page asks nothing. What `onVisibility` returns
    // serves as the effect's cleanup.
    return device.page.onVisibility((visible) => void (visible && read()));
  }, []);
  return mayFill;
}
