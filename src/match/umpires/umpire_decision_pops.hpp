#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Names a decision in large letters while the umpire signals it. One at a time; it stays until it is hidden.
class UmpireDecisionPops : public engine::Single<UmpireDecisionPops> {
 public:
  /// A decision without a pop-up shows nothing.
  void PlayDecisionAnim(int animToPlay);
  void hideAllAnimations();

  void popOUT() { pop(OUT); }
  void popSIX() { pop(SIX); }
  void popFOUR() { pop(FOUR); }
  void popNOBALL() { pop(NOBALL); }
  void popWIDE() { pop(WIDE); }
  void popFREEHIT() { pop(FREEHIT); }
  void popNOTOUT() { pop(NOTOUT); }

 private:
  void wake() override;
  void pop(const Widget& chosen);

  Widget& umpireAnimationRoot = widget<Widget>("umpireAnimationRoot");
  Widget& OUT = widget<Widget>("OUT");
  Widget& SIX = widget<Widget>("SIX");
  Widget& FOUR = widget<Widget>("FOUR");
  Widget& NOBALL = widget<Widget>("NOBALL");
  Widget& WIDE = widget<Widget>("WIDE");
  Widget& FREEHIT = widget<Widget>("FREEHIT");
  Widget& NOTOUT = widget<Widget>("NOTOUT");
};
