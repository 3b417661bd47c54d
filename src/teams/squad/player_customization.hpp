#pragma once

#include <functional>

#include "engine/single.hpp"

class DemoModelColorChanges;
class EditSquadHandler;
class SquadItem;

/// The screen between the choice of the sides and the settings of a match: hosts the squad editor, and the face editor
/// over it.
class PlayerCustomization : public engine::Single<PlayerCustomization> {
 public:
  using Action = std::function<void()>;

  static inline engine::Ref<PlayerCustomization>& pc = instance;

  /// Opens the squad of the side that the user plays next. `action` launches the match of a mode that sees to that
  /// itself; its screen stays below this one.
  void Show(Action action = {});
  /// Back from the settings of such a match.
  void ShowAgain();
  bool IsVisible() const { return object.isShown(); }

  void OnNext();
  // These two ask first where changes would be lost.
  void Onback();
  void ShowEditFaceScreen(const SquadItem& player);
  /// The squad is shown as it is stored.
  void HideFaceEditScreen();
  /// For a developer's control on the face editor.
  void disableModelCustomization();

 private:
  void wake() override;

  void openEditor();
  void leaveSquad(const Action& leave) const;
  void Hide();

  EditSquadHandler& editor() const;
  DemoModelColorChanges& faceEditor() const;

  engine::Object& squadEditor = anchor("editSquad");
  engine::Object& democolorInstance = anchor("faceEditor");
  Action loadGameAction;
  engine::Ref<engine::Object> openedFrom;
};
