/*
 * Lets one choose media, describe each file, search these words and preview a result. The items
 * and the query are state of the search component: each row sends its edits up as a partial item,
 * and the search button hands both to searchChosenMedia. The outcome is listed below, where one
 * result at a time can be opened.
 */
import { Eye, Images, X } from "lucide-react";
import { memo, useState } from "react";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Aside } from "../kit/asides";
import { Area } from "../kit/draft";
import { Alert, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { FileButton, FileName } from "../kit/files";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { MediaPreview } from "./MediaPreview";
import {
  areSearchableMedia,
  type ChosenMedia,
  type FoundMedia,
  MAX_DESCRIPTION,
  MAX_QUERY,
  MEDIA_TYPES,
  searchChosenMedia,
} from "./media";

/** Finds pictures and recordings by what one has written about them. */
export const MediaSearch = memo(function MediaSearch() {
  const [items, setItems] = useState<ChosenMedia[]>([]);
  const [isRefused, setRefused] = useState(false);
  const [query, setQuery] = useState("");
  const found = useOutcome<FoundMedia[]>({ of: [items, query] });

  // Replaces the whole choice. A single unfit file refuses all of them and empties the list, so
  // earlier descriptions are gone either way.
  const choose = (files: File[]) => {
    const isFine = areSearchableMedia(files);
    // Ids count from 1 because the labels show them. They start anew with each choice, so "2" can
    // mean another file afterwards.
    const chosen = files.map((file, at) => ({ id: String(at + 1), file, description: "", second: "" }));
    setItems(isFine ? chosen : []);
    setRefused(!isFine);
  };
  // Ids are unique within one choice, so exactly one item is replaced by a changed copy and the
  // others stay the same objects.
  const change = (id: string, next: Partial<ChosenMedia>) =>
    setItems(items.map((item) => (item.id === id ? { ...item, ...next } : item)));
  // No files at all keep to every limit, so choosing an empty list also takes the refusal away.
  const clear = () => {
    choose([]);
    setQuery("");
  };
  return (
    <>
      <Step>
        <Hint>
          اختَر الملفات اللي مسموح إلك تستخدمها. البحث على الاسم والوصف اللي بتكتبه، مو تحليل شكل الصورة أو الكلام داخل
          التسجيل.
        </Hint>
        <FileButton
          multiple
          accept={MEDIA_TYPES.join()}
          label="اختيار وسائط للبحث"
          icon={<Images />}
          onFiles={choose}
        />
        {isRefused && <Alert>اختَر حتى ١٢ ملف وسائط مدعوم. الحدّ للملف ٢٥ ميغابايت، وللجميع ٦٤.</Alert>}
        {items.map((item) => (
          <Item key={item.id} {...item} onChange={(next) => change(item.id, next)} />
        ))}
        <TextField label="كلمات البحث" maxLength={MAX_QUERY} value={query} onChange={setQuery} />
        <Next
          disabled={items.length === 0 || !query.trim()}
          onClick={() => found.run(() => searchChosenMedia(items, query))}
        >
          ابحث بالوسائط المختارة
        </Next>
        {(items.length > 0 || isRefused) && (
          <Aside icon={<X aria-hidden="true" />} onClick={clear}>
            امسح الوسائط والنتائج
          </Aside>
        )}
      </Step>
      <Results>{found.is === "done" && <Found items={found.value} />}</Results>
    </>
  );
});

/**
 * An item's fields are spread straight into the props, next to the callback.
 */
interface ItemProps extends ChosenMedia {
  onChange(next: Partial<ChosenMedia>): void;
}

/**
 * Keeps no state of its own, so nothing old lingers when a new choice uses the same ids and React
 * keeps the row. Pictures get no field for a second: theirs stays empty, and the search makes
 * undefined of it.
 */
function Item({ id, file, description, second, onChange }: ItemProps) {
  return (
    <Group
      title={
        <>
          {`الملف ${id}:`} <FileName file={file} />
        </>
      }
    >
      <Area
        label={`وصف الملف ${id}`}
        rows={2}
        maxLength={MAX_DESCRIPTION}
        value={description}
        onChange={(description) => onChange({ description })}
      />
      {!file.type.startsWith("image/") && (
        <TextField
          label={`الثانية للملف ${id}`}
          dir="ltr"
          inputMode="decimal"
          maxLength={9}
          value={second}
          onChange={(second) => onChange({ second })}
        />
      )}
    </Group>
  );
}

function Found({ items }: { items: FoundMedia[] }) {
  // Compared by identity below. Each search makes new objects, so a result opened earlier matches
  // none of the new ones and its preview disappears.
  const [shown, setShown] = useState<FoundMedia>();
  return (
    <Made title="نتائج بحث الوسائط">
      {items.length === 0 && <Reading>ما لقيت نتيجة بالأسماء أو الأوصاف المختارة.</Reading>}
      {items.map((item) => (
        <Reading key={item.id}>
          <Pill icon={<Eye aria-hidden="true" />} onClick={() => setShown(item)}>
            <span>
              عاين <bdi {...noI18n(true)}>{item.file.name}</bdi>
            </span>
          </Pill>
          {item.description && (
            <p dir="auto" {...noI18n(true)}>
              {item.description}
            </p>
          )}
          {item.seconds !== undefined && <p>{`الثانية المضافة: ${item.seconds}`}</p>}
          {item === shown && <MediaPreview {...item} />}
        </Reading>
      ))}
    </Made>
  );
}
