// Runs in the page of a built tool, which has nothing else. `content` says what it is; its texts are escaped.
(({ kind, ...content }) => {
  // The guard script that runs before this one replaces the whole body when the page has an
  // origin. Then there is no main element, and no tool starts.
  const main = document.querySelector("main");
  if (!main) return;

  // The tiny addition makes up for binary fractions: 1.005 becomes "1.01", where plain rounding
  // would give "1.00".
  const cents = (amount) => (Math.round((amount + Number.EPSILON) * 100) / 100).toFixed(2);
  const clock = (minutes) =>
    [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, "0")).join(":");
  // For what is typed into the running page, which the builder has never seen. Quotes are left
  // alone, so it suits text between tags but not attributes.
  const escaped = (text) => text.replace(/&/g, "&amp;").replace(/</g, "&lt;").replace(/>/g, "&gt;");
  /** the number with which a text begins, in any digits; 0 when there is none */
  const numberOf = (text) => {
    // The low four bits of an Arabic or Persian digit's code are its value. Digits go first
    // because \d in the next step knows only ASCII ones: "١٬٢٠٠" becomes "1٬200", then "1200".
    const plain = text
      .replace(/[٠-٩۰-۹]/g, (digit) => digit.charCodeAt(0) & 15)
      // "1,200" is a thousand and more, "12,5" less than thirteen.
      .replace(/(?<=\d)[,٬](?=\d{3}(?!\d))/g, "")
      .replace(/[,٫]/, ".");
    return Number.parseFloat(plain) || 0;
  };
  const row = (cells, tag = "td") => `<tr>${cells.map((cell) => `<${tag}>${cell}</${tag}>`).join("")}</tr>`;

  const tools = {
    expense({ people }) {
      main.innerHTML = `<label>المبلغ الكلي <input inputmode="decimal" value="0"></label>
        <table><thead>${row(["الاسم", "الوزن", "الحصة"], "th")}</thead><tbody></tbody>
        <tfoot><tr><td colspan="2">المجموع</td><td></td></tr></tfoot></table>`;
      const input = main.querySelector("input");
      const weights = people.reduce((sum, { weight }) => sum + weight, 0);
      const draw = () => {
        // Shares stay unrounded until shown, and the foot adds them up unrounded. 10 among three
        // equal people shows 3.33 each and a total of 10.00.
        const shares = people.map(({ weight }) => (weights ? (numberOf(input.value) * weight) / weights : 0));
        main.querySelector("tbody").innerHTML = people
          .map(({ name, weight }, index) => row([name, weight, cents(shares[index])]))
          .join("");
        main.querySelector("tfoot td:last-child").textContent = cents(shares.reduce((sum, share) => sum + share, 0));
      };
      // Only the table's body and total are redrawn, so the input keeps its focus and cursor while
      // someone types.
      input.oninput = draw;
      draw();
    },

    tasks({ items }) {
      main.innerHTML = `<p class="sum"></p>${items
        .map((item) => `<label><input type="checkbox"> <span>${item}</span></label>`)
        .join("")}`;
      const boxes = [...main.querySelectorAll("input")];
      const draw = () => {
        for (const box of boxes) box.nextElementSibling.className = box.checked ? "done" : "";
        const done = boxes.filter((box) => box.checked).length;
        main.querySelector("p").textContent = `المنجز: ${done} من ${items.length}`;
      };
      // Change events bubble, so one handler on main serves every box.
      main.onchange = draw;
      draw();
    },

    slots({ slots }) {
      main.innerHTML = `<p class="sum"></p><table><thead>${row(["الفترة", "الحالة"], "th")}</thead><tbody>${slots
        .map((slot) => row([`<bdi dir="ltr">${slot}</bdi>`, "<span></span> <button></button>"]))
        .join("")}</tbody></table>`;
      const buttons = [...main.querySelectorAll("button")];
      // Holds the button elements themselves, so the same buttons must stay in the page; draw
      // changes only their text.
      const taken = new Set();
      const draw = () => {
        for (const button of buttons) {
          button.textContent = taken.has(button) ? "إلغاء" : "احجز";
          button.previousElementSibling.textContent = taken.has(button) ? "محجوز" : "متاح";
        }
        main.querySelector("p").textContent = `المتاح: ${slots.length - taken.size} من ${slots.length}`;
      };
      main.onclick = ({ target }) => {
        if (!buttons.includes(target)) return;
        // delete answers true when the slot was taken, which frees it. Otherwise the slot is
        // added, so each click toggles.
        if (!taken.delete(target)) taken.add(target);
        draw();
      };
      draw();
    },

    orders({ columns }) {
      // Head and rows carry one cell more than there are columns. The foot matches that: with
      // three columns, a label over two, the total and an empty cell.
      main.innerHTML = `<table><thead>${row([...columns, ""], "th")}</thead><tbody></tbody>
        <tfoot><tr><td colspan="${columns.length - 1}">إجمالي ${columns.at(-1)}</td><td></td><td></td></tr></tfoot></table>
        <form>${columns
          .map((name, index) => {
            const keys = index === columns.length - 1 ? ' inputmode="decimal"' : "";
            return `<input aria-label="${name}" placeholder="${name}"${keys}>`;
          })
          .join("")}<button>أضف صف</button></form>`;
      const inputs = [...main.querySelectorAll("input")];
      const rows = [];
      const draw = () => {
        main.querySelector("tbody").innerHTML = rows.map((cells) => row([...cells.map(escaped), ""])).join("");
        const total = rows.reduce((sum, cells) => sum + numberOf(cells.at(-1)), 0);
        // Going back to a number drops trailing zeros: "12.50" shows as 12.5.
        main.querySelector("tfoot td:nth-child(2)").textContent = Number(cents(total));
      };
      main.querySelector("form").onsubmit = (event) => {
        event.preventDefault();
        const cells = inputs.map(({ value }) => value);
        // A row with nothing in it is ignored, but one filled cell is enough. A last cell without
        // a number adds 0 to the total.
        if (!cells.some((cell) => cell.trim())) return;
        rows.push(cells);
        for (const input of inputs) input.value = "";
        inputs[0].focus();
        draw();
      };
      draw();
    },

    agenda({ items }) {
      let start = 0;
      const lines = items.map(({ name, minutes }) => {
        // The line is made before its minutes are added, so it shows when the item begins: 5, 600
        // and 0 minutes start at +00:00, +00:05 and +10:05, 605 in total.
        const line = row([name, minutes, `<bdi dir="ltr">+${clock(start)}</bdi>`]);
        start += minutes;
        return line;
      });
      main.innerHTML = `<table><thead>${row(["البند", "دقائق", "يبدأ عند"], "th")}</thead><tbody>${lines.join("")}</tbody>
        <tfoot><tr><td>إجمالي المدة</td><td colspan="2">${start}</td></tr></tfoot></table>`;
    },
  };
  // `kind` is the template's id, so a new template needs an entry in `tools` under that same name.
  tools[kind](content);
})(content);
