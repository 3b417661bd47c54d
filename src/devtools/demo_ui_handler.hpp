#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "teams/look/look_dictionaries.hpp"

namespace engine {
class Material;
class SkinnedRenderer;
}  // namespace engine
class PlayerRenderer;

/// The panel that changes a player's look. It has lists for each part of the body and kit, and switches for what can be
/// taken off. Only the shown player changes.
class DemoUIHandler : public engine::Single<DemoUIHandler> {
 public:
  /// The look that is being edited, by part.
  StringModelLookConfigDictionary allObjectData;

  void setupUI(const Kova::Core::Common::PlayerInfo& player, PlayerRenderer& model);
  /// Shows the lists for the body, or those for the face.
  void switchDropdowns();
  /// Puts "cap", "hat" or "sunglasses" on or off. Cap and hat exclude each other.
  void enableDisableMeshes(std::string_view part);
  void saveData();
  /// Shows the stored look of a player, or the default one where none is stored.
  void updatePlayerFromFile(const std::string& keyname);

 private:
  /// What the lists of a part offer.
  enum class Choice { mesh, texture, colour, decal, decalColour };
  static constexpr std::array choices{Choice::mesh, Choice::texture, Choice::colour, Choice::decal,
                                      Choice::decalColour};

  void wake() override;

  engine::ui::Dropdown* listOf(const std::string& part, Choice choice) const;
  std::vector<std::string> options(const std::string& part, Choice choice) const;
  /// Applies a choice to the look. Colours have the form that they have in look strings. "" and "XX" change nothing.
  void put(const std::string& part, Choice choice, const std::string& value);

  MeshDictionary _mDict;
  /// The visible meshes of the player, by part.
  ByName<engine::SkinnedRenderer*> _AllMeshes;

  Widget& faceDropdowns = widget<Widget>("faceDropdowns");
  Widget& bodyDropdowns = widget<Widget>("bodyDropdowns");
  Text& playerName = widget<Text>("lookOf");
};
