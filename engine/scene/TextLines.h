#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

// One line of a text: its characters from begin up to end, without the blanks that a break swallows.
struct TextLine {
    std::size_t begin = 0;
    std::size_t end = 0;
    float width = 0;
};

// Breaks at line feeds and, with a greatest width above 0, where the text gets too long: between Chinese characters
// and between words, but so that no line begins with a closing mark or ends with an opening one.
std::vector<TextLine> breakLines(const std::u32string& text, float greatestWidth,
                                 const std::function<float(char32_t)>& advance);

}  // namespace engine
