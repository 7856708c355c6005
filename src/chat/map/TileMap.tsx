/*
 * Shows a place on a map of square pictures that can be dragged and zoomed. The state is the map's
 * middle, its zoom and the measured box; the corner, pictures, marker and circle are worked out
 * from them in each render. Drags and the way back go through `moveTo`, which also tells `onPick`,
 * while the buttons and the wheel change the zoom alone. A new place from the parent moves the
 * middle too, except during a drag.
 */
import { LocateFixed, Minus, Plus } from "lucide-react";
import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { useNetworkBack } from "../../ui/useLoading";
import {
  type Box,
  clampLatitude,
  clampZoom,
  cornerOf,
  latLonToPixel,
  metresPerPixel,
  type Place,
  pixelToLatLon,
  placeIn,
  type Tile,
  tilesIn,
  wrapLongitude,
} from "./mercator";
import "./TileMap.css";

/**
 * An element that measures 0, such as one not displayed, still counts as this wide and high.
 */
const SMALLEST_SIDE = 80;
/** A smaller circle would lie under the marker. */
const SMALLEST_CIRCLE = 12;

interface TileMapProps extends Place {
  /** the first zoom level */
  zoom?: number;
  /** The marker stays in the middle, and every move of the map tells where that is. */
  onPick?(latitude: number, longitude: number): void;
  /** what a person called the place */
  markerLabel?: string | undefined;
  /** in metres */
  accuracy?: number | undefined;
  /** the place moves with its person */
  live?: boolean;
  height?: number;
  interactive?: boolean;
  className?: string;
}

/**
 * Belongs to the one pointer that began the drag; moves and releases of others are ignored.
 */
interface Drag {
  pointer: number;
  /** where the middle of the world would lie if the pointer stood in the corner */
  x: number;
  y: number;
}

export function TileMap(props: TileMapProps) {
  const { latitude, longitude, onPick, markerLabel, accuracy, live, height = 180, interactive = true } = props;
  const root = useRef<HTMLDivElement>(null);
  const box = useBox(root, height);
  const [zoom, setZoom] = useState(props.zoom ?? 16);
  // The longitude may run past ±180 here, so that a drag across the date line goes on without a
  // jump. It is wrapped only for `onPick`.
  const [centre, setCentre] = useState<Place>({ latitude, longitude });
  const [drag, setDrag] = useState<Drag>();

  // The place from the last render. Comparing while rendering lets React start over with the new
  // middle before the old one is painted.
  const [given, setGiven] = useState<Place>({ latitude, longitude });
  if (given.latitude !== latitude || given.longitude !== longitude) {
    setGiven({ latitude, longitude });
    // The finger has priority. A parent that hands each picked place straight back would otherwise
    // set the middle a second time in the midst of the drag.
    if (!drag) setCentre({ latitude, longitude });
  }

  // The latitude stops at the map's edge both in the state and for the caller. A longitude of
  // 180.001 stays so in the state but is told as -179.999.
  const moveTo = (place: Place) => {
    const within = { ...place, latitude: clampLatitude(place.latitude) };
    setCentre(within);
    onPick?.(within.latitude, wrapLongitude(within.longitude));
  };
  // Counting from the latest level lets quick turns of the wheel add up. The middle stays, so
  // `onPick` hears nothing.
  const zoomBy = (levels: number) => setZoom((level) => clampZoom(level + levels));
  useWheel(root, interactive, zoomBy);

  const startDrag = (event: PointerEvent<HTMLDivElement>) => {
    // A second finger changes nothing.
    if (drag) return;
    // Moves and the release still arrive here when the pointer has left the map.
    event.currentTarget.setPointerCapture(event.pointerId);
    const { x, y } = latLonToPixel(centre.latitude, centre.longitude, zoom);
    // The sum of middle and pointer stays the same during a drag. With the middle at x 1000 and
    // the pointer at 140 it is 1140; once the pointer is at 180, the middle is at 960 and the
    // ground has moved 40 to the right.
    setDrag({ pointer: event.pointerId, x: x + event.clientX, y: y + event.clientY });
  };
  const follow = ({ pointerId, clientX, clientY }: PointerEvent) => {
    if (drag?.pointer === pointerId) moveTo(pixelToLatLon(drag.x - clientX, drag.y - clientY, zoom));
  };
  const endDrag = ({ pointerId }: PointerEvent) => {
    if (drag?.pointer === pointerId) setDrag(undefined);
  };
  // Spreading `false` adds nothing: a map that isn't interactive has no pointer handlers.
  const dragging = interactive && {
    onPointerDown: startDrag,
    onPointerMove: follow,
    onPointerUp: endDrag,
    onPointerCancel: endDrag,
  };

  const corner = cornerOf(centre, zoom, box);
  const middle = { x: box.width / 2, y: box.height / 2 };
  // The given place, which can lie outside the box after a drag.
  const place = placeIn(corner, zoom, box, { latitude, longitude });
  const marker = onPick ? middle : place;
  // Who picks may be given each new place at once: there is no other to go back to.
  const canReturn = !onPick || Math.hypot(place.x - middle.x, place.y - middle.y) > 2;
  // Metres become pixels at the place's latitude: 100 m at 35.52° and zoom 15 are about 26 pixels.
  // The box's width is the limit, so a very rough accuracy makes no giant circle. Picking, or no
  // accuracy, gives 0 and no circle.
  const radius = onPick || !accuracy ? 0 : Math.min(accuracy / metresPerPixel(latitude, zoom), box.width);

  return (
    <div ref={root} className={`zv-map ${props.className ?? ""}`.trim()} style={{ height }}>
      <div
        className={interactive ? "zv-map-ground is-movable" : "zv-map-ground"}
        role="img"
        aria-label={markerLabel || "خريطة"}
        data-ui={markerLabel ? undefined : ""}
        {...noI18n(Boolean(markerLabel))}
        {...dragging}
      >
        <div className="zv-map-tiles">
          {tilesIn(corner, zoom, box).map(({ key, ...tile }) => (
            <TilePicture key={key} {...tile} />
          ))}
        </div>
        {radius > SMALLEST_CIRCLE && (
          <i className="zv-map-near" style={{ left: marker.x, top: marker.y, width: 2 * radius, height: 2 * radius }} />
        )}
        <i className={live ? "zv-map-pin is-live" : "zv-map-pin"} style={{ left: marker.x, top: marker.y }} />
      </div>
      {interactive && (
        <div className="zv-map-tools">
          <button type="button" aria-label="تكبير" data-ui="" onClick={() => zoomBy(1)}>
            <Plus />
          </button>
          <button type="button" aria-label="تصغير" data-ui="" onClick={() => zoomBy(-1)}>
            <Minus />
          </button>
          {canReturn && (
            <button
              type="button"
              aria-label="العودة إلى الموقع"
              data-ui=""
              onClick={() => moveTo({ latitude, longitude })}
            >
              <LocateFixed />
            </button>
          )}
        </div>
      )}
      <small {...noI18n(true)}>
        <bdi dir="ltr">© OpenStreetMap</bdi>
      </small>
    </div>
  );
}

/** What a dead network has left black is asked for again once it is back. */
function TilePicture({ url, x, y }: Omit<Tile, "key">) {
  // Serves as the picture's key: each new number makes React mount a new element, which asks for
  // the same address again.
  const [tries, setTries] = useState(0);
  const [isLost, setLost] = useState(false);
  const again = () => {
    setLost(false);
    setTries(tries + 1);
  };
  useNetworkBack(again, isLost);
  return (
    <img
      key={tries}
      src={url}
      alt=""
      draggable={false}
      loading="lazy"
      style={{ left: x, top: y }}
      onError={() => setLost(true)}
    />
  );
}

/**
 * Gives the size of the map's element and keeps it up to date. The 320 is only a guess for the
 * first render, before there is an element to measure.
 */
function useBox(element: RefObject<HTMLElement | null>, firstHeight: number): Box {
  const [box, setBox] = useState<Box>({ width: 320, height: firstHeight });
  useLayoutEffect(() => {
    const map = element.current;
    if (!map) return;
    const measure = () =>
      setBox({ width: Math.max(SMALLEST_SIDE, map.clientWidth), height: Math.max(SMALLEST_SIDE, map.clientHeight) });
    // Measuring within the layout effect corrects the guess before the browser paints.
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(map);
    return () => observer.disconnect();
  }, [element]);
  return box;
}

/** React's own wheel handlers can't keep the page from scrolling. */
function useWheel(element: RefObject<HTMLElement | null>, isOn: boolean, zoomBy: (levels: number) => void): void {
  // Sees the newest `zoomBy` at each turn, although the listener is added only once per element
  // and `isOn`.
  const turned = useEffectEvent((event: WheelEvent) => {
    event.preventDefault();
    zoomBy(event.deltaY < 0 ? 1 : -1);
  });
  useEffect(() => {
    const map = element.current;
    if (!isOn || !map) return;
    // One function for adding and removing, as the browser finds a listener by its identity.
    const listen = (event: WheelEvent) => turned(event);
    // Only a listener that isn't passive may call `preventDefault`, which keeps the page still.
    map.addEventListener("wheel", listen, { passive: false });
    return () => map.removeEventListener("wheel", listen);
  }, [element, isOn]);
}
