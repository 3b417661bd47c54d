#include "shell/widgets/tables.hpp"

#include <fmt/format.h>

#include <algorithm>

#include "engine/at.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(TextRow)
ENGINE_COMPONENT(ImageRow)
ENGINE_COMPONENT(ButtonRow)
ENGINE_COMPONENT(FilterRow)
ENGINE_COMPONENT(DynamicRow)
ENGINE_COMPONENT(Table)
ENGINE_COMPONENT(DynamicTable)

namespace {

template <class Rows>
auto& rowOf(const Rows& rows, int index) {
  return *engine::at(rows, index);
}

}  // namespace

TextRow::TextRow() : texts(widgetsBelow<engine::ui::Text>(object)) {}
void TextRow::setTexts(const std::vector<std::string>& values) {
  for (std::size_t i = 0; i < values.size(); ++i) texts.at(i)->text = values[i];
}

ImageRow::ImageRow() : images(widgetsBelow<engine::ui::Image>(object)) {}
void ImageRow::setImages(const std::vector<engine::ui::Sprite>& values) {
  for (std::size_t i = 0; i < values.size(); ++i) images.at(i)->sprite = values[i];
}

ButtonRow::ButtonRow() : buttons(widgetsBelow<engine::ui::Button>(object)) {}
void ButtonRow::setListeners(const std::vector<std::function<void()>>& actions) {
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->pressed.clear();
    buttons[i]->pressed.join(*this, actions.at(i));
  }
}

void FilterRow::configure(const engine::Attributes& attributes) {
  if (const auto keys = attributes("filter"); !keys.empty()) filter = engine::text::split(keys, "|");
}
void FilterRow::setFilterTexts(const std::vector<std::string>& values) {
  for (std::size_t i = 0; i < filter.size(); ++i) filter[i] = values.at(i);
}
bool FilterRow::testFilter(std::string_view text) const { return std::ranges::find(filter, text) != filter.end(); }

void Table::setTexts(int row, const std::vector<std::string>& values) {
  rowOf(object.allBelow<TextRow>(), row).setTexts(values);
}
void Table::setImages(int row, const std::vector<engine::ui::Sprite>& values) {
  rowOf(object.allBelow<ImageRow>(), row).setImages(values);
}

void DynamicTable::configure(const engine::Attributes& attributes) { itemN1 = attributes("row"); }

void DynamicTable::instantiateElements(int count) {
  clearAll();
  dynamicRow.clear();
  for (int i = 0; i < count; ++i) {
    engine::Object& made = engine::build(itemN1, object);
    made.name = fmt::format("dn : {}", i);
    DynamicRow& row = made.get<DynamicRow>() ? *made.get<DynamicRow>() : made.add<DynamicRow>();
    dynamicRow.push_back(&row);
    addChild(row.textRow(), row.imageRow(), row.buttonRow(), row.filterRow());
  }
}

void DynamicTable::destroyElements() {
  clearAll();
  for (DynamicRow* row : dynamicRow) row->object.destroy();
  dynamicRow.clear();
}

void DynamicTable::clearAll() {
  texts.clear();
  images.clear();
  buttonRow.clear();
  filterRow.clear();
}

void DynamicTable::setTexts(int row, const std::vector<std::string>& values) { rowOf(texts, row).setTexts(values); }
void DynamicTable::setImages(int row, const std::vector<engine::ui::Sprite>& values) {
  rowOf(images, row).setImages(values);
}
void DynamicTable::setButtonRow(int row, const std::vector<std::function<void()>>& actions) {
  rowOf(buttonRow, row).setListeners(actions);
}
void DynamicTable::setFilterRow(int row, const std::vector<std::string>& values) {
  rowOf(filterRow, row).setFilterTexts(values);
}

void DynamicTable::addChild(TextRow* text, ImageRow* image, ButtonRow* button, FilterRow* filter) {
  if (text) texts.push_back(text);
  if (image) images.push_back(image);
  if (button) buttonRow.push_back(button);
  if (filter) filterRow.push_back(filter);
}

void DynamicTable::addChilds(const std::vector<TextRow*>& moreTexts, const std::vector<ImageRow*>& moreImages,
                             const std::vector<ButtonRow*>& moreButtons, const std::vector<FilterRow*>& moreFilters) {
  texts.insert(texts.end(), moreTexts.begin(), moreTexts.end());
  images.insert(images.end(), moreImages.begin(), moreImages.end());
  buttonRow.insert(buttonRow.end(), moreButtons.begin(), moreButtons.end());
  filterRow.insert(filterRow.end(), moreFilters.begin(), moreFilters.end());
}
