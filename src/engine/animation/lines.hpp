#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A line of a clip or controller file, taken word by word. Words with blanks stand in quotes; "#" begins a comment.
class Line {
 public:
  explicit Line(std::string_view text);

  bool done() const { return next_ >= words_.size(); }
  /// The next word, without taking it; empty at the end.
  const std::string& peek() const;
  /// Returns the next word. Throws an exception at the end.
  std::string take();
  /// Takes the next word only if it is this one.
  bool take(std::string_view word);
  float number();
  bool numberFollows() const;

 private:
  std::vector<std::string> words_;
  std::size_t next_ = 0;
};

float toFloat(std::string_view word);

/// Calls `read` with each line that says something. A mistake is thrown on with the file's name and the line's number.
void readLines(std::string_view text, std::string_view from, const std::function<void(std::string_view)>& read);

}  // namespace engine
