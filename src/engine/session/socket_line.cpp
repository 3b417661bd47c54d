#include "engine/session/socket_line.hpp"

#include <unistd.h>

#include <algorithm>
#include <utility>

namespace engine::session {

namespace {

bool writeAll(int socket, const char* from, std::size_t size) {
  while (size > 0) {
    const auto written = ::write(socket, from, size);
    if (written <= 0) return false;
    from += written;
    size -= static_cast<std::size_t>(written);
  }
  return true;
}
bool readAll(int socket, char* into, std::size_t size) {
  while (size > 0) {
    const auto got = ::read(socket, into, size);
    if (got <= 0) return false;
    into += got;
    size -= static_cast<std::size_t>(got);
  }
  return true;
}

bool writeNumber(int socket, std::uint64_t number) {
  return writeAll(socket, reinterpret_cast<const char*>(&number), sizeof number);
}
bool writeText(int socket, const std::string& text) {
  return writeNumber(socket, text.size()) && writeAll(socket, text.data(), text.size());
}
bool readNumber(int socket, std::uint64_t& number) {
  return readAll(socket, reinterpret_cast<char*>(&number), sizeof number);
}
bool readText(int socket, std::string& text) {
  std::uint64_t size = 0;
  if (!readNumber(socket, size)) return false;
  text.resize(size);
  return readAll(socket, text.data(), size);
}

}  // namespace

// The exchange.

bool SocketExchange::step() {
  ++frame_;
  repeatBeats();
  if (frame_ % 2 != number_) changeRecords();
  // One writes while the other reads.
  if (number_ == 0 && !send()) return false;
  const auto theirs = receive();
  if (!theirs || (number_ == 1 && !send())) return false;
  for (const Said& each : std::exchange(said_, {})) tell(each);
  for (const Said& each : theirs->said) {
    if (each.record.revision > 0) records_[each.key] = each.record;
    revision_ = std::max(revision_, each.record.revision);
    tell(each);
  }
  return !(hasFinished_ && theirs->isLast);
}

/// Repeats signs of life, as the thread of a line to a server does.
void SocketExchange::repeatBeats() {
  constexpr int kBeat = 72, kLongestStandstill = 30 * 60;  // frames
  for (const auto& each : ears_) {
    const auto ear = each.lock();
    if (!ear || ear->beat.empty() || frame_ - ear->beatAt < kBeat) continue;
    if (!ear->isWaiting && frame_ - ear->lastWord > kLongestStandstill) continue;
    ear->beatAt = frame_;
    if (!isDown) said_.push_back({ear->key, {.text = ear->beat}});
  }
}

void SocketExchange::changeRecords() {
  for (const Change& each : std::exchange(changes_, {})) {
    Line::Record& record = records_[each.key];
    const std::string before = record.text;
    if (auto text = each.change(before)) {
      record = {before, std::move(*text), ++revision_};
      said_.push_back({each.key, record});
    }
    each.answer({before, record.text, record.revision});
  }
}

bool SocketExchange::send() const {
  return writeNumber(socket_, hasFinished_) && writeNumber(socket_, said_.size()) &&
         std::ranges::all_of(said_, [this](const Said& each) {
           return writeText(socket_, each.key) && writeText(socket_, each.record.before) &&
                  writeText(socket_, each.record.text) && writeNumber(socket_, each.record.revision);
         });
}

std::optional<SocketExchange::Batch> SocketExchange::receive() const {
  std::uint64_t isLast = 0, count = 0;
  if (!readNumber(socket_, isLast) || !readNumber(socket_, count)) return std::nullopt;
  Batch batch{isLast != 0, std::vector<Said>(count)};
  for (Said& each : batch.said)
    if (!readText(socket_, each.key) || !readText(socket_, each.record.before) ||
        !readText(socket_, each.record.text) || !readNumber(socket_, each.record.revision))
      return std::nullopt;
  return batch;
}

void SocketExchange::tell(const Said& said) {
  if (isDown) return;
  lastDue_ = std::max(lastDue_, frame_ + delay);
  std::erase_if(ears_, [](const auto& ear) { return ear.expired(); });
  for (const auto& each : ears_) {
    Ear* const ear = each.lock().get();
    if (ear->key != said.key) continue;
    ear->due.push_back({lastDue_, [ear, said] {
                          if (ear->key != said.key) return;
                          said.record.revision > 0 ? ear->changed(said.record) : ear->heard(said.record.text);
                        }});
  }
}

// A line.

SocketLine::SocketLine(SocketExchange& exchange) : exchange_(exchange), ear_(std::make_shared<SocketExchange::Ear>()) {
  exchange.ears_.push_back(ear_);
}

void SocketLine::change(const std::string& key, Change change, Answer answer) {
  if (exchange_.isDown) return;
  const auto later = [&exchange = exchange_, whose = std::weak_ptr(ear_), answer = std::move(answer)](auto& record) {
    const auto ear = whose.lock();
    if (ear && answer) ear->due.push_back({exchange.frame_ + exchange.delay, [answer, record] { answer(record); }});
  };
  exchange_.changes_.push_back({key, std::move(change), later});
}

void SocketLine::listen(const std::string& key, Answer changed, Hear heard) {
  ear_->key = key;
  ear_->beat.clear();
  ear_->changed = std::move(changed);
  ear_->heard = std::move(heard);
}

void SocketLine::send(const std::string& bytes) {
  if (!exchange_.isDown) exchange_.said_.push_back({ear_->key, {.text = bytes}});
}

void SocketLine::beat(const std::string& bytes, bool isWaiting) {
  ear_->beat = bytes;
  ear_->isWaiting = isWaiting;
  ear_->beatAt = ear_->lastWord = exchange_.frame_;
  send(bytes);
}

void SocketLine::poll() {
  std::vector<SocketExchange::Ear::Due> now;
  std::erase_if(ear_->due, [&](auto& each) {
    const bool isDue = each.frame <= exchange_.frame_;
    if (isDue) now.push_back(std::move(each));
    return isDue;
  });
  for (const auto& each : now) each.tell();
}

}  // namespace engine::session
