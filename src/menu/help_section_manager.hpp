#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// The help screen, built from resources/data/help.json. It has buttons that open a page of pictures and texts, and
/// lines that unfold to show theirs.
class HelpSectionManager : public engine::Single<HelpSectionManager> {
 public:
  struct HelpObject {
    struct Instruction {
      // Each of the two can be empty.
      std::string stepImage, stepDescription;
      FIELDS(stepImage, stepDescription)
    };
    std::string btnSprite;
    bool bigButton = false;
    std::string buttonName;
    std::vector<Instruction> instructions;
    FIELDS(btnSprite, bigButton, buttonName, instructions)
  };
  struct HelpSection {
    enum class SectionLayoutType { gridButtons, collapsingLines };
    std::string name;
    SectionLayoutType type = SectionLayoutType::gridButtons;
    std::vector<HelpObject> helpObjects;
    FIELDS(name, type, helpObjects)
  };

  void ShowHelpSection() { window.show(); }
  void ShowInfo();
  void BackButton();

 private:
  void wake() override;
  void addSection(const HelpSection& section);
  void addLine(const HelpObject& help);
  void addButton(const HelpObject& help);
  void showPage(const HelpObject& help);

  engine::Object& window = anchor("helpWindow");
  Scroll& sectionsPanel = widget<Scroll>("sectionsPanel");
  engine::Object& infoPanel = anchor("infoPanel");
  Text& title = widget<Text>("title");
  std::vector<HelpSection> helpSections;
};
