/*
 * Turns three silhouette pictures into a rough 3D body that can be downloaded. Each picker fills
 * its own slot in the picture list, and the button stays disabled until all three are filled.
 * Building reads every picture into a mask, crosses the masks with silhouetteHull, and the outcome
 * decides whether an alert or the finished body shows below.
 */
import { Download } from "lucide-react";
import { useState } from "react";
import { download } from "../../media/files/exportAttachment";
import { Pill } from "../../ui/buttons";
import { Fact } from "../kit/asides";
import { Alert, Hint, Made, Next, Results, Step } from "../kit/face";
import { FileName } from "../kit/files";
import { NamedTool } from "../kit/NamedTool";
import { useOutcome } from "../kit/outcome";
import { type Hull, MASK_SIZE, type Mask, silhouetteHull } from "./hull";
import { readMask } from "./mask";
import { VisualPicker } from "./VisualPicker";

const LABELS = ["قناع أمامي XY", "قناع علوي XZ", "قناع جانبي YZ"];

const downloadText = (text: string, name: string) => download(new Blob([text], { type: "text/plain" }), name);

/** Builds a rough body from its shadows. */
export function HullTool() {
  // One slot per label, in the order front, top, side. Empty slots stay in place, so a picture
  // chosen out of turn still lands under its own label.
  const [pictures, setPictures] = useState<(File | undefined)[]>(LABELS.map(() => undefined));
  const chosen = pictures.filter((picture) => picture !== undefined);
  const hull = useOutcome<Hull>({ of: [pictures] });
  const isBusy = hull.is === "busy";

  // Filtering keeps the slot order, so the masks arrive as front, top, side. The cast to three
  // masks holds because the button waits for three chosen pictures.
  async function build(): Promise<Hull> {
    const [front, top, side] = (await Promise.all(chosen.map(readMask))) as [Mask, Mask, Mask];
    // This throws unless each mask has 20 × 20 = 400 cells, and the throw rejects the whole build.
    return silhouetteHull(front, top, side, MASK_SIZE);
  }
  return (
    <NamedTool name="إعادة بناء مجسم من الأقنعة">
      <Step>
        <Hint>
          ثلاث صور متعامدة ومحاذاة، بجسم غامق على خلفية بيضاء. الناتج مجسم تقريبي مربّع، من دون ألوان أو تفاصيل داخلية.
        </Hint>
        {LABELS.map((label, at) => (
          <div key={label} className="dt-shadow">
            <VisualPicker
              label={label}
              onSelect={([picture]) => setPictures(pictures.map((other, place) => (place === at ? picture : other)))}
            />
            {pictures[at] && <FileName file={pictures[at]} />}
          </div>
        ))}
        <Next disabled={isBusy || chosen.length < LABELS.length} onClick={() => hull.run(build)}>
          {isBusy ? "عم جهّز المجسم…" : "ابنِ المجسم"}
        </Next>
      </Step>
      <Results>
        {hull.is === "failed" && <Alert>تعذّرت قراءة الأقنعة أو أبعادها أكبر من المسموح.</Alert>}
        {hull.is === "done" && <Body {...hull.value} />}
      </Results>
    </NamedTool>
  );
}

/**
 * Masks that do not cross give 0 voxels, which is a valid result: a sentence says so and no
 * download is offered.
 */
const Body = ({ voxels, obj }: Hull) => (
  <Made>
    <Fact>{voxels > 0 ? `خلايا المجسم: ${voxels}` : "ما في تقاطع بين الأقنعة."}</Fact>
    {voxels > 0 && (
      <Pill kind="main" icon={<Download aria-hidden="true" />} onClick={() => downloadText(obj, "zorva-hull.obj")}>
        نزّل المجسم OBJ
      </Pill>
    )}
  </Made>
);
