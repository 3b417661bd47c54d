#include "engine/session/local_line.hpp"

#include <map>
#include <utility>

#include "engine/global.hpp"

namespace engine::session {

namespace {

/// What all lines of this process share.
struct Exchange {
  static inline Global<Exchange> instance;

  struct Kept {
    std::string text;
    std::uint64_t revision = 0;
  };
  std::map<std::string, Kept> records;
  std::uint64_t revision = 0;
  std::vector<LocalLine*> lines;
};

}  // namespace

LocalLine::LocalLine() { Exchange::instance->lines.push_back(this); }
LocalLine::~LocalLine() { std::erase(Exchange::instance->lines, this); }

void LocalLine::change(const std::string& key, Change change, Answer answer) {
  if (isCut_) return;
  Exchange& all = *Exchange::instance;
  const auto found = all.records.find(key);
  const Exchange::Kept before = found == all.records.end() ? Exchange::Kept{} : found->second;
  const auto text = change(before.text);
  const Record record{before.text, text.value_or(before.text), text ? ++all.revision : before.revision};
  if (text && text->empty()) all.records.erase(key);
  if (text && !text->empty()) all.records[key] = {*text, record.revision};
  if (text)
    for (LocalLine* line : all.lines)
      if (line->key_ == key)
        line->due_.push_back([line, key, record] {
          if (line->key_ == key) line->changed_(record);
        });
  if (answer) due_.push_back([answer = std::move(answer), record] { answer(record); });
}

void LocalLine::listen(const std::string& key, Answer changed, Hear heard) {
  key_ = key;
  changed_ = std::move(changed);
  heard_ = std::move(heard);
}

void LocalLine::send(const std::string& bytes) {
  if (isCut_) return;
  for (LocalLine* line : Exchange::instance->lines)
    if (line->key_ == key_)
      line->due_.push_back([line, key = key_, bytes] {
        if (line->key_ == key) line->heard_(bytes);
      });
}

void LocalLine::poll() {
  const auto due = std::exchange(due_, {});
  if (isCut_) return;
  for (const auto& each : due) each();
}

}  // namespace engine::session
