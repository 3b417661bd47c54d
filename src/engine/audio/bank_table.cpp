#include "engine/audio/bank_table.hpp"

#include <map>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/text.hpp"
#include "engine/xml.hpp"

namespace engine::audio {

namespace {

/// The end of an event's name, and the word that it is about.
using Words = std::vector<std::pair<std::string, std::string>>;

Words readList(const pugi::xml_node& list) {
  Words words;
  for (const auto word : list.children("word")) words.emplace_back(word.attribute("of").value(), word.text().get());
  for (int i = list.attribute("from").as_int(); i <= list.attribute("to").as_int(-1); ++i)
    words.emplace_back(std::to_string(i), std::to_string(i));
  return words;
}

}  // namespace

pugi::xml_document openBankTable(std::string_view resource) {
  pugi::xml_document file = xml::open(resource);
  pugi::xml_node bank = file.child("bank");
  std::map<std::string, Words, std::less<>> lists;
  while (pugi::xml_node list = bank.child("list")) {
    lists[list.attribute("name").value()] = readList(list);
    bank.remove_child(list);
  }
  while (pugi::xml_node row = bank.find_child([](const auto& each) { return !each.attribute("each").empty(); })) {
    const std::string name = row.attribute("each").value();
    if (!lists.contains(name)) throw std::runtime_error("there is no list of " + name);
    row.remove_attribute("each");
    for (const auto& [ending, word] : lists[name]) {
      pugi::xml_node copy = bank.insert_copy_before(row, row);
      copy.attribute("event").set_value((copy.attribute("event").value() + ("_" + ending)).c_str());
      for (pugi::xml_node say : copy.children("say"))
        say.text().set(text::replaced(say.text().get(), "{}", word).c_str());
    }
    bank.remove_child(row);
  }
  return file;
}

}  // namespace engine::audio
