// What the shell hands to the screens and layers that are still to come. A finished one states its props itself.

export interface BackProps {
  onBack(): void;
}
