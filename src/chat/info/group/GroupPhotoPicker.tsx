import { Check, ImagePlus, X } from "lucide-react";
import { useRef, useState } from "react";
import { useObjectUrl } from "../../../media/files/useObjectUrl";
import { IconButton } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Row } from "../../../ui/rows";

interface Props {
  label: string;
  hint?: string;
  accept?: string;
  disabled?: boolean;
  onPick(file: File): void;
}

/** A row that takes a picture and shows which. */
export function GroupPhotoPicker(props: Props) {
  const { label, hint = "JPG أو PNG أو WebP", accept = "image/jpeg,image/png,image/webp", disabled, onPick } = props;
  const chooser = useRef<HTMLInputElement>(null);
  const [chosen, setChosen] = useState<File>();
  const preview = useObjectUrl(chosen?.type.startsWith("image/") ? chosen : undefined);
  return (
    <div className="zv-group zv-picker">
      <Row
        {...(preview ? { lead: <img src={preview} alt="" /> } : { icon: chosen ? <Check /> : <ImagePlus /> })}
        title={chosen ? "تم اختيار الصورة" : label}
        hint={chosen ? <span {...noI18n(true)}>{chosen.name}</span> : hint}
        chevron={false}
        disabled={disabled}
        onClick={() => chooser.current?.click()}
      />
      {chosen && <IconButton label="إزالة" icon={<X />} onClick={() => setChosen(undefined)} />}
      <input
        ref={chooser}
        type="file"
        accept={accept}
        hidden
        onChange={({ target }) => {
          const photo = target.files?.[0];
          // The same photo can then be chosen again.
          target.value = "";
          if (!photo) return;
          setChosen(photo);
          onPick(photo);
        }}
      />
    </div>
  );
}
