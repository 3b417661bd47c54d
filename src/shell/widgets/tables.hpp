#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// The texts of a row, in drawing order.
class TextRow : public engine::Component {
 public:
  TextRow();
  /// The cells beyond those given stay as they are.
  void setTexts(const std::vector<std::string>& values);

  std::vector<engine::ui::Text*> texts;
};

/// The pictures of a row.
class ImageRow : public engine::Component {
 public:
  ImageRow();
  void setImages(const std::vector<engine::ui::Sprite>& values);

  std::vector<engine::ui::Image*> images;
};

/// The buttons of a row.
class ButtonRow : public engine::Component {
 public:
  ButtonRow();
  /// Replaces what each button did.
  void setListeners(const std::vector<std::function<void()>>& actions);

  std::vector<engine::ui::Button*> buttons;
};

/// What a row can be found by: `<FilterRow filter="IND|BOWLER"/>`.
class FilterRow : public engine::Component {
 public:
  void setFilterTexts(const std::vector<std::string>& values);
  bool testFilter(std::string_view text) const;

  std::vector<std::string> filter;

 private:
  void configure(const engine::Attributes& attributes) override;
};

/// A row of a `DynamicTable`, with those parts that its template has.
class DynamicRow : public engine::Component {
 public:
  TextRow* textRow() const { return object.get<TextRow>(); }
  ImageRow* imageRow() const { return object.get<ImageRow>(); }
  ButtonRow* buttonRow() const { return object.get<ButtonRow>(); }
  FilterRow* filterRow() const { return object.get<FilterRow>(); }
};

/// A table whose rows stand in the screen's file.
class Table : public engine::Component {
 public:
  void setTexts(int row, const std::vector<std::string>& values);
  void setImages(int row, const std::vector<engine::ui::Sprite>& values);
};

/// A table that is built at run time from the template that its element names: `<column component="DynamicTable"
/// row="price_row"/>`.
class DynamicTable : public engine::Component {
 public:
  /// Adds so many rows; those from before stay on the screen until `destroyElements`, but are known no more.
  void instantiateElements(int count);
  void destroyElements();
  /// Forgets the rows' parts and leaves the rows.
  void clearAll();

  void setTexts(int row, const std::vector<std::string>& values);
  void setImages(int row, const std::vector<engine::ui::Sprite>& values);
  void setButtonRow(int row, const std::vector<std::function<void()>>& actions);
  void setFilterRow(int row, const std::vector<std::string>& values);

  /// Each may be missing.
  void addChild(TextRow* text, ImageRow* image, ButtonRow* button, FilterRow* filter);
  void addChilds(const std::vector<TextRow*>& texts, const std::vector<ImageRow*>& images,
                 const std::vector<ButtonRow*>& buttons, const std::vector<FilterRow*>& filters);

  std::vector<DynamicRow*> dynamicRow;
  std::vector<TextRow*> texts;
  std::vector<ImageRow*> images;
  std::vector<ButtonRow*> buttonRow;
  std::vector<FilterRow*> filterRow;

 private:
  void configure(const engine::Attributes& attributes) override;

  std::string itemN1;
};
