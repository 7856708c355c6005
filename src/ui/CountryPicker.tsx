/*
 * Lets a person choose a country from a searchable list that unfolds under a button or a list row.
 * The choice belongs to the caller: it comes in as `value` and goes out through `onChange`, while
 * only the open state and the search text are held here. The trigger and the open menu read the
 * same list of countries, which the module keeps for one language at a time.
 */
import { Check, ChevronDown, Globe } from "lucide-react";
import { type KeyboardEvent, useId, useRef, useState } from "react";
import { countriesIn, type NamedCountry, searchCountries } from "../core/countrySearch";
import { CountryFlag } from "./CountryFlag";
import { useStepBack } from "./layers";
import { noI18n } from "./noI18n";
import { Note, Row } from "./rows";
import { SearchField } from "./SearchField";
import "./CountryPicker.css";

interface CountryPickerProps {
  /** alpha-2, upper case; empty: none is chosen */
  value: string;
  onChange(code: string): void;
  required?: boolean;
  label?: string;
  /** a form's field, or a row of a list */
  variant?: "field" | "row";
}

/**
 * Shared by all pickers on the page and replaced as a whole, so it holds the countries of the last
 * language asked for.
 */
let known: { language: string; countries: readonly NamedCountry[] } | undefined;

function countriesOfPage(): { language: string; countries: readonly NamedCountry[] } {
  const language = document.documentElement.lang || "ar";
  // The list is built only when the language differs: while the page stays "en" the same array
  // comes back, and a switch to "ar" builds a new one. An empty `lang` counts as "ar".
  if (known?.language !== language) known = { language, countries: countriesIn(language) };
  return known;
}

export function CountryPicker({
  value,
  onChange,
  required = false,
  label = "الدولة والعلم",
  variant = "field",
}: CountryPickerProps) {
  const [open, setOpen] = useState(false);
  const id = useId();
  const box = useRef<HTMLDivElement>(null);
  // Stays undefined for an empty or unknown code, and the trigger then shows the prompt instead of
  // a name.
  const chosen = countriesOfPage().countries.find(({ code }) => code === value);
  const toggle = () => setOpen(!open);
  // Works only while the list is open. The first button in the box gets the focus: in the field
  // variant that is the trigger, because it is drawn ahead of the options. Moving the menu above
  // it would break this.
  useStepBack(open, () => {
    setOpen(false);
    box.current?.querySelector("button")?.focus();
  });

  return (
    <div ref={box} className="zv-country">
      {variant === "row" ? (
        <Row
          lead={chosen ? <CountryFlag code={chosen.code} /> : <Globe aria-hidden="true" />}
          title={chosen?.label ?? "اختر الدولة"}
          hint={chosen?.code}
          hintDir="ltr"
          expanded={open}
          popup="listbox"
          onClick={toggle}
        />
      ) : (
        <div className="zv-fieldwrap">
          <span id={`${id}label`} data-tpl="">
            {required ? `${label} *` : label}
          </span>
          <button
            type="button"
            className={chosen ? "zv-field" : "zv-field is-empty"}
            aria-labelledby={`${id}label ${id}value`}
            aria-haspopup="listbox"
            aria-expanded={open}
            aria-controls={open ? `${id}list` : undefined}
            onClick={toggle}
          >
            <CountryName id={`${id}value`} country={chosen} />
            <ChevronDown className="zv-chev zv-fold" aria-hidden="true" />
          </button>
        </div>
      )}
      {open && (
        <Menu
          listId={`${id}list`}
          value={value}
          onPick={(code) => {
            onChange(code);
            // Closing unmounts the menu and its search text with it, so the next opening starts
            // with an empty search.
            setOpen(false);
          }}
        />
      )}
      {required && !value && <Note>اختيار الدولة مطلوب.</Note>}
    </div>
  );
}

/**
 * Draws both the trigger's content and each option. Only the trigger passes an `id`, since its
 * `aria-labelledby` joins the field's label with this text.
 */
function CountryName({ id, country }: { id?: string; country: NamedCountry | undefined }) {
  return (
    <span id={id} className="zv-country-name">
      {country ? (
        <>
          <CountryFlag code={country.code} />
          <b>{country.label}</b>
          <small dir="ltr">{country.code}</small>
        </>
      ) : (
        "اختر الدولة"
      )}
    </span>
  );
}

interface MenuProps {
  listId: string;
  value: string;
  onPick(code: string): void;
}

function Menu({ listId, value, onPick }: MenuProps) {
  const [text, setText] = useState("");
  const { countries } = countriesOfPage();
  const found = searchCountries(countries, text);
  const pickFirst = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    // Enter in a text field would submit the form around it, so this is stopped even when nothing
    // was found.
    event.preventDefault();
    // Typing "german" and pressing Enter takes the first result without moving to it. With no
    // result the list stays open and `onPick` isn't called.
    if (found[0]) onPick(found[0].code);
  };
  return (
    <div className="zv-country-menu">
      <SearchField
        autoFocus
        aria-label="البحث عن دولة"
        placeholder="ابحث عن الدولة أو رمزها…"
        autoComplete="off"
        value={text}
        onChange={setText}
        onKeyDown={pickFirst}
      />
      <div id={listId} className="zv-country-list" role="listbox" aria-label="الدول">
        {found.map((country) => (
          <button
            key={country.code}
            type="button"
            role="option"
            aria-selected={country.code === value}
            onClick={() => onPick(country.code)}
          >
            <CountryName country={country} />
            {country.code === value && <Check aria-hidden="true" />}
          </button>
        ))}
        {found.length === 0 && <Note>لا توجد دولة بهذا الاسم.</Note>}
      </div>
      <p className="zv-note">
        <span data-tpl="">{`${found.length} دولة/إقليم`}</span> · <bdi {...noI18n(true)}>ISO 3166-1</bdi>
      </p>
    </div>
  );
}
