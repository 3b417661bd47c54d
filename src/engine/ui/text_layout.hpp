#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/sprite.hpp"

typedef struct FT_FaceRec_* FT_Face;

namespace engine::ui {

class Text;
struct Style;

/// How the letters of a text look where no tag says otherwise.
struct Letters {
  std::string_view font = "body";
  float size = 20;
  bool bold = false;
  bool upper = false;
};

/// Letters with their places, in design units from the upper left corner of the text.
struct TextLayout {
  struct Glyph {
    int face;
    unsigned index;
    float size;
    vec2 at;  // on the base line
    Colour colour;
    bool ownColour;  // true if a tag has set the colour, false for the widget's
  };
  struct Line {
    std::size_t begin, end;
    float width;
  };
  std::vector<Glyph> glyphs;
  std::vector<Line> lines;
  vec2 size{0};
};

/// Breaks lines at `width`, if that is above 0. Works without a window, too.
TextLayout layoutText(std::string_view text, const Letters& letters, float width = 0);
TextLayout layoutText(const Text& text, float width);
std::string withoutTags(std::string_view text);

FT_Face face(int index);

}  // namespace engine::ui
