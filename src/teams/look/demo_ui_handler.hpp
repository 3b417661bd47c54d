#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "teams/look_dictionaries.hpp"

namespace engine {
class Material;
class SkinnedRenderer;
}  // namespace engine
namespace Kova::Core::Common {
struct PlayerInfo;
}
class PlayerRenderer;

/// The look panel: for each part of a shown player, lists of what it could be, and switches for what he may leave off.
/// Only the shown player changes.
class DemoUIHandler : public engine::Single<DemoUIHandler> {
 public:
  /// The look that is worked on, by part.
  StringModelLookConfigDictionary allObjectData;

  void setupUI(const Kova::Core::Common::PlayerInfo& player, PlayerRenderer& model);
  /// Shows the lists for the body, or those for the face.
  void switchDropdowns();
  /// "cap", "hat" or "sunglasses". Cap and hat share a slot: one takes the other off.
  void enableDisableMeshes(std::string_view part);
  void saveData();
  /// Puts on the look that is stored for him, or the one for those who have none.
  void updatePlayerFromFile(const std::string& keyname);

 private:
  /// What a part has a list of.
  enum class Choice { mesh, texture, colour, decal, decalColour };
  static constexpr std::array choices{Choice::mesh, Choice::texture, Choice::colour, Choice::decal,
                                      Choice::decalColour};

  void wake() override;

  engine::ui::Dropdown* listOf(const std::string& part, Choice choice) const;
  std::vector<std::string> options(const std::string& part, Choice choice) const;
  /// Colours as look strings have them. "" and "XX" change nothing.
  void put(const std::string& part, Choice choice, const std::string& value);

  MeshDictionary _mDict;
  /// What is seen of him, by part.
  ByName<engine::SkinnedRenderer*> _AllMeshes;

  engine::ui::Widget& faceDropdowns = widget<engine::ui::Widget>("faceDropdowns");
  engine::ui::Widget& bodyDropdowns = widget<engine::ui::Widget>("bodyDropdowns");
  engine::ui::Text& playerName = widget<engine::ui::Text>("lookOf");
};
