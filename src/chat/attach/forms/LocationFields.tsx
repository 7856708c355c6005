/*
 * Lets the person choose a place, its name and whether it is shared once or live. Opening it
 * without a place starts a lookup of the current position, after which the map can move the
 * marker. The lookup runs through ask, and its answer is dropped if the place has changed in the
 * meantime.
 */
import { LocateFixed, MapPin } from "lucide-react";
import { useEffect, useEffectEvent } from "react";
import { Pill } from "../../../ui/buttons";
import { Field } from "../../../ui/fields";
import { Note } from "../../../ui/rows";
import { TileMap } from "../../map/TileMap";
import { ChoiceCards } from "../ChoiceCards";
import { LABEL_MAX, spotAt } from "./draft";
import { findSpot } from "./findSpot";
import type { FieldsProps } from "./form";
import "./LocationFields.css";

const MOVES = "يتحرك مع حركتك";
/** for so many minutes */
const LOCATION_SHARE_CHOICES = [
  { id: 0, title: "موقع ثابت", hint: "يُرسل مرة واحدة" },
  { id: 15, title: "مباشر 15 دقيقة", hint: MOVES },
  { id: 60, title: "مباشر ساعة", hint: MOVES },
  { id: 480, title: "مباشر 8 ساعات", hint: MOVES },
];

export function LocationFields({ draft, onChange, ask, busy }: FieldsProps) {
  const { spot, minutes, place } = draft;
  // Keeps hold of the spot from the render in which the lookup began. If now.spot is no longer
  // that same object when the answer arrives, the empty change leaves the newer place standing.
  const locate = () =>
    ask(async () => {
      const found = await findSpot();
      // Whoever has moved the map meanwhile means the place under the marker.
      onChange((now) => (now.spot === spot ? { spot: found } : {}));
    });
  // The draft outlives this form, so on coming back with a place already chosen no new lookup
  // starts and the marker stays where it was put.
  const begin = useEffectEvent(() => {
    if (!spot) locate();
  });
  // Empty dependencies make this a matter of opening the form. Depending on spot or locate would
  // start lookups again on later renders.
  useEffect(() => begin(), []);

  return (
    <>
      <div className={spot ? "spot" : "spot is-lost"}>
        {spot ? (
          <TileMap
            latitude={spot.latitude}
            longitude={spot.longitude}
            height={230}
            onPick={(latitude, longitude) => onChange({ spot: spotAt(latitude, longitude) })}
          />
        ) : (
          <p role="status">
            <MapPin />
            {busy ? "جارٍ تحديد موقعك…" : "لم نحدد موقعك بعد"}
          </p>
        )}
        {(spot || !busy) && (
          <Pill mini icon={<LocateFixed />} disabled={busy} onClick={locate}>
            {busy ? "جارٍ تحديد موقعك…" : "العودة إلى موقعي الحالي"}
          </Pill>
        )}
      </div>
      <Field
        label="اسم المكان · اختياري"
        dir="auto"
        autoComplete="off"
        maxLength={LABEL_MAX}
        value={place}
        onChange={(event) => onChange({ place: event.target.value })}
      />
      <ChoiceCards
        label="طريقة المشاركة"
        cards={LOCATION_SHARE_CHOICES}
        value={minutes}
        onChange={(chosen) => onChange({ minutes: chosen })}
      />
      {minutes > 0 && <Note>يستمر تحديث موقعك أثناء فتح التطبيق، وتوقفه متى شئت من بطاقة الموقع.</Note>}
    </>
  );
}
