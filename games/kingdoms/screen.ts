import { byId, keep, write } from "../dom";
import {
  armyLimit,
  type Building,
  canPay,
  capacity,
  type Kingdom,
  MAX_TRAINING,
  mayRise,
  type Resource,
  SOURCE,
  trainingCost,
  upgradeCost,
} from "./kingdom";
import { build, field, play } from "./parts";
import type { Texts } from "./texts";

/** What the panels need of a kingdom, from the phone or from the server. */
export type ShownKingdom = Pick<Kingdom, "resources" | "buildings" | "troops" | "xp">;

export type Orders = {
  upgrade(building: Building): void;
  train(): void;
  attack(): void;
  /** The number of troops to send has changed. */
  weigh(): void;
};

export type Screen = ReturnType<typeof createScreen>;

const names = <Name extends string>(record: Record<Name, number>) => Object.keys(record) as Name[];

/** The kingdom's panels, shared by the solo game and the online match. Whoever plays sets the `orders`. */
export function createScreen({ T, N }: Texts) {
  let orders: Orders | undefined;
  let shown: ShownKingdom | undefined;
  let mayAct = true;

  const trainCount = field("trainCount");
  const attackCount = field("attackCount");
  const trainSlide = field("trainSlide");
  const attackSlide = field("attackSlide");

  function drawResources({ resources, buildings }: ShownKingdom): void {
    const tiles = keep(byId("resources"), names(resources), (name) => {
      const tile = build("div", "stock", `#i-${name}`, "span", "b");
      tile.dataset.name = name;
      return tile;
    });
    names(resources).forEach((name, index) => {
      const tile = tiles[index];
      if (!tile) return;
      const stock = resources[name];
      const rate = stock < capacity({ buildings }) ? buildings[SOURCE[name]] : 0;
      write(tile.querySelector("span"), N(name));
      write(tile.querySelector("b"), String(stock));
      if (tile.dataset.rate !== `+${rate}`) tile.dataset.rate = `+${rate}`;
      showJump(tile, stock - (shown?.resources[name] ?? stock), 3 * rate);
    });
  }

  /** What was won or spent floats up from its number; what merely grew does not. */
  function showJump(place: HTMLElement, change: number, growth: number): void {
    if (change >= 0 && change <= growth) return;
    const jump = build("i", change > 0 ? "jump up" : "jump");
    jump.textContent = change > 0 ? `+${change}` : `−${-change}`;
    jump.ariaHidden = "true";
    place.append(jump);
    const rise = [{ opacity: 1 }, { opacity: 1, offset: 0.6 }, { opacity: 0, transform: "translateY(-22px)" }];
    play(jump, rise, 1100).finally(() => jump.remove());
  }

  function drawBuildings({ resources, buildings }: ShownKingdom): void {
    const rows = keep(byId("buildings"), names(buildings), (name) => {
      const row = build("div", "panel building", `#i-${name}`, "b", "span", "button");
      row.dataset.place = name;
      row.querySelector("span")?.classList.add("badge");
      row.querySelector("button")?.addEventListener("click", () => orders?.upgrade(name as Building));
      return row;
    });
    names(buildings).forEach((name, index) => {
      const row = rows[index];
      const button = row?.querySelector("button");
      if (!row || !button) return;
      const level = buildings[name];
      const cost = upgradeCost(level);
      const isOpen = mayRise(buildings, name);
      write(row.querySelector("b"), N(name));
      write(row.querySelector("span"), T("level", { n: level }));
      const shares = [resources.gold / cost.gold, resources.wood / cost.wood, resources.stone / cost.stone];
      const charge = isOpen ? Math.floor(100 * Math.min(1, ...shares)) : 0;
      drawPrice(button, T("upgrade", { g: cost.gold, w: cost.wood, s: cost.stone }), shares);
      button.style.setProperty("--charge", `${charge}%`);
      button.disabled = !mayAct || !isOpen || !canPay(resources, cost);
      if (level > (shown?.buildings[name] ?? level)) {
        play(row, [{ background: "var(--accent)", offset: 0 }], 700);
      }
    });
  }

  /** The label in parts: the price stands on a line of its own, and what is short of it stands out. */
  function drawPrice(button: HTMLElement, label: string, shares: number[]): void {
    const parts = label.split(/( [·/] )/);
    const spans = keep(button, Object.keys(parts), () => build("span", ""));
    parts.forEach((part, index) => {
      write(spans[index], part);
      spans[index]?.classList.toggle("short", (shares[index / 2 - 1] ?? 1) < 1);
    });
  }

  function drawOrders(): void {
    if (!shown) return;
    const { resources, buildings, troops } = shown;
    const count = Number(trainCount.value);
    const cost = trainingCost(count);
    const fits = troops + count <= armyLimit({ buildings });
    byId<HTMLButtonElement>("train").disabled = !mayAct || !(count >= 1) || !fits || !canPay(resources, cost);
    const price = keep(byId("trainPrice"), ["gold", "food"], (name) => build("span", "", `#i-${name}`, "b"));
    (["gold", "food"] as const).forEach((name: Resource, index) => {
      write(price[index]?.querySelector("b"), String(cost[name]));
      price[index]?.classList.toggle("short", resources[name] < cost[name]);
    });
    byId<HTMLButtonElement>("attack").disabled = !mayAct || troops < 1;
    attackSlide.max = String(Math.max(1, troops));
    attackSlide.disabled = troops < 1;
  }

  /** A number can be typed or drawn with the slider beside it. */
  function join(number: HTMLInputElement, slide: HTMLInputElement, changed: () => void): void {
    number.addEventListener("input", () => {
      slide.value = number.value;
      changed();
    });
    slide.addEventListener("input", () => {
      number.value = slide.value;
      changed();
    });
  }

  join(trainCount, trainSlide, drawOrders);
  join(attackCount, attackSlide, () => orders?.weigh());
  byId("train").addEventListener("click", () => orders?.train());
  byId("attack").addEventListener("click", () => orders?.attack());

  function drawKingdom(kingdom: ShownKingdom, isOpen = true): void {
    mayAct = isOpen;
    drawResources(kingdom);
    drawBuildings(kingdom);
    write(byId("army"), T("troops", { n: kingdom.troops }));
    write(byId("xp"), String(kingdom.xp));
    showJump(byId("armyBox"), kingdom.troops - (shown?.troops ?? kingdom.troops), 0);
    shown = kingdom;
    drawOrders();
  }

  return {
    drawKingdom,

    /** Leaves the panels as they are, with nothing to order. */
    close(): void {
      if (shown) drawKingdom(shown, false);
    },

    /** Hands the buttons to the solo game or to the online match. */
    obey(next: Orders): void {
      orders = next;
    },

    /** The troops to send: at least one while there is an army, and never more than it has. */
    armyToSend: (troops: number): number => Math.min(troops, Math.max(1, Math.floor(Number(attackCount.value)) || 1)),

    /** The troops to train, as typed; an empty field counts as 1. */
    troopsToTrain: (): number => Math.max(1, Math.min(MAX_TRAINING, Number(trainCount.value) || 1)),
  };
}
