/*
 * Lets a person choose a wallpaper and adjust it. `Sources` offers none, a file or an own colour,
 * the tiles offer the library, and `OwnColour` appears only while the wall is a colour or a
 * gradient. The choices go into the one `wall` setting of the draft, so a new one replaces the
 * last. The open category is the only state kept here.
 */
import { Ban, Image, type LucideIcon, Palette, Video } from "lucide-react";
import { useState } from "react";
import { TabBar } from "../../ui/bars";
import { FilePicker } from "../../ui/FilePicker";
import { Group, Note, Row, Section } from "../../ui/rows";
import { Slider } from "../../ui/Slider";
import type { WallSetting } from "../chatlook/look";
import { WALL_CATEGORIES, WALL_LIBRARY, type WallCategory, wallById } from "../chatlook/walls";
import { ColourField } from "./ColourField";
import type { LookDraft } from "./useLookDraft";
import { WallTile } from "./WallTile";

const categoryTabs = WALL_CATEGORIES.map(({ id, label }) => [id, label] as const);

/**
 * The brightness slider shows the stored `dim` with its sign turned: a dim of 30 stands at -30,
 * and moving to 20 stores -20. Subtracting from 0 instead of negating keeps 0 from becoming -0.
 * The `key` on the list of tiles makes React build it anew for each category, so nothing such as a
 * scroll position carries over.
 */
export function WallSection(draft: LookDraft) {
  const { look, theme, change } = draft;
  const [category, setCategory] = useState<WallCategory>("classic");
  // The section for this wallpaper is left out when the theme names none or the lookup finds none.
  const suiting = theme.wall ? wallById(theme.wall) : undefined;
  // Only a library wall has an id to compare. With a photo, a colour or no wall this is undefined
  // and no tile is marked.
  const chosen = look.wall?.kind === "lib" ? look.wall.id : undefined;
  const pick = (id: string) => change({ wall: { kind: "lib", id } });
  return (
    <>
      <Sources {...draft} />
      {(look.wall?.kind === "color" || look.wall?.kind === "gradient") && <OwnColour {...draft} wall={look.wall} />}
      {suiting && (
        <Section title="تناسب الثيم الحالي">
          <div className="zv-walls" role="listbox" aria-label="تناسب الثيم الحالي">
            <WallTile item={suiting} on={suiting.id === chosen} onPick={pick} />
          </div>
        </Section>
      )}
      <TabBar label="أقسام الخلفيات" tabs={categoryTabs} value={category} onChange={setCategory} />
      <div key={category} className="zv-walls" role="listbox" aria-label="الخلفيات">
        {WALL_LIBRARY.filter(({ cat }) => cat === category).map((item) => (
          <WallTile key={item.id} item={item} on={item.id === chosen} onPick={pick} />
        ))}
      </div>
      {category === "live" && (
        <Note>
          الخلفيات المتحركة يرسمها التطبيق نفسه بحركة هادئة. تتوقف تلقائياً في وضع «مؤثرات خفيفة» وعند إيقاف الحركة.
        </Note>
      )}
      <Group title="ضبط الخلفية">
        <Slider
          label="السطوع"
          unit="%"
          min={-85}
          max={60}
          step={5}
          value={0 - (look.dim ?? 0)}
          onChange={(brightness) => change({ dim: 0 - brightness })}
        />
        <Slider
          label="التمويه"
          unit="px"
          min={0}
          max={18}
          value={look.blur ?? 0}
          onChange={(blur) => change({ blur })}
        />
        <Row
          title="تحريك الخلفيات المتحركة"
          hint="للخلفيات المتحركة ومقاطع الفيديو"
          checked={look.motion !== false}
          onClick={() => change({ motion: look.motion === false ? undefined : false })}
        />
      </Group>
    </>
  );
}

/** Where a wallpaper comes from, when not from the library. */
function Sources({ look, theme, hasCommonWall, change, pickFile }: LookDraft) {
  // A missing wall counts as "none". Picking none writes an explicit `{ kind: "none" }` only where
  // all chats have a wallpaper to hide; elsewhere it just removes the setting.
  const kind = look.wall?.kind ?? "none";
  // Both kinds press the colour button. A click on it keeps a plain colour that is already set,
  // but turns a gradient into the plain `theme.bg`.
  const isColour = kind === "color" || kind === "gradient";
  return (
    <div className="zv-sources">
      <Source
        Icon={Ban}
        label="بلا خلفية"
        on={kind === "none"}
        onPick={() => change({ wall: hasCommonWall ? { kind: "none" } : undefined })}
      />
      <FileSource
        Icon={Image}
        label="صورة من الهاتف"
        on={kind === "photo"}
        accept="image/jpeg,image/png,image/webp"
        onFile={(file) => pickFile("photo", file)}
      />
      <FileSource
        Icon={Video}
        label="فيديو من الهاتف"
        on={kind === "video"}
        accept="video/mp4,video/webm"
        onFile={(file) => pickFile("video", file)}
      />
      <Source
        Icon={Palette}
        label="لون مخصص"
        on={isColour}
        onPick={() => change({ wall: look.wall?.kind === "color" ? look.wall : { kind: "color", color: theme.bg } })}
      />
    </div>
  );
}

interface SourceProps {
  Icon: LucideIcon;
  label: string;
  on: boolean;
  onPick(): void;
}

function Source({ Icon, label, on, onPick }: SourceProps) {
  return (
    <button type="button" aria-pressed={on} onClick={onPick}>
      <Icon />
      {label}
    </button>
  );
}

/**
 * A click opens the picker instead of choosing at once, so `onPick` gives way to a callback that
 * gets the file.
 */
interface FileSourceProps extends Omit<SourceProps, "onPick"> {
  accept: string;
  onFile(file: File): void;
}

/**
 * The picker hands its `open` function to the child, where it becomes the button's `onPick`. Only
 * the first file is passed on.
 */
function FileSource({ accept, onFile, ...source }: FileSourceProps) {
  return (
    <FilePicker accept={accept} onFiles={([file]) => onFile(file)}>
      {(open) => <Source {...source} onPick={open} />}
    </FilePicker>
  );
}

type OwnColourWall = Extract<WallSetting, { kind: "color" | "gradient" }>;

/**
 * An empty value from a colour field is dropped by the `&&`, so the wall keeps its last colour
 * while a person is still typing.
 */
function OwnColour({ wall, theme, change }: LookDraft & { wall: OwnColourWall }) {
  const setWall = (next: OwnColourWall) => change({ wall: next });
  // The colour that survives the switch between the two kinds. Turning the gradient on makes it
  // `from`, with the theme's accent as `to`; turning it off keeps `from` and forgets `to`.
  const first = wall.kind === "color" ? wall.color : wall.from;
  return (
    <Group title="اللون المخصص">
      {wall.kind === "color" ? (
        <ColourField
          label="لون الخلفية"
          value={wall.color}
          fallback={theme.bg}
          onChange={(color) => color && setWall({ ...wall, color })}
        />
      ) : (
        <>
          <ColourField
            label="اللون الأول"
            value={wall.from}
            fallback={theme.bg}
            onChange={(from) => from && setWall({ ...wall, from })}
          />
          <ColourField
            label="اللون الثاني"
            value={wall.to}
            fallback={theme.panel}
            onChange={(to) => to && setWall({ ...wall, to })}
          />
        </>
      )}
      <Row
        title="تدرج بين لونين"
        checked={wall.kind === "gradient"}
        onClick={() =>
          setWall(
            wall.kind === "gradient"
              ? { kind: "color", color: first }
              : { kind: "gradient", from: first, to: theme.accent },
          )
        }
      />
    </Group>
  );
}
