#include "engine/scene/TextLines.h"

namespace engine {

namespace {

bool isOneOf(std::u32string_view set, char32_t character) {
    return set.find(character) != set.npos;
}

bool isBlank(char32_t c) {
    return c == U' ' || c == U'\t' || c == U'\x3000';
}

// Latin, Greek, Cyrillic and the like stay together in words; each Chinese character stands for itself.
bool isWordPart(char32_t c) {
    return c < 0x2E80 && !isBlank(c) && !(c >= 0x2000 && c < 0x2070);
}

bool mayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view notFirst = U"，。、；：！？）】》」』〉〕”’…—～·％%,.!?;:)]}＋";
    constexpr std::u32string_view notLast = U"（【《「『〈〔“‘([{￥$";
    if (isBlank(after)) return false;  // blanks hang at the end of the line before
    if (isOneOf(notFirst, after) || isOneOf(notLast, before)) return false;
    return isBlank(before) || !isWordPart(before) || !isWordPart(after);
}

}  // namespace

std::vector<TextLine> breakLines(const std::u32string& text, float greatestWidth,
                                 const std::function<float(char32_t)>& advance) {
    std::vector<TextLine> lines;
    std::size_t begin = 0;
    std::size_t lastChance = 0;  // where the present line may end; begin means nowhere yet
    float width = 0;
    const auto finish = [&](std::size_t end, bool wrapped) {
        TextLine line{begin, end, 0};
        while (wrapped && line.end > begin && isBlank(text[line.end - 1])) --line.end;
        for (std::size_t i = line.begin; i < line.end; ++i) line.width += advance(text[i]);
        lines.push_back(line);
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == U'\n') {
            finish(i, false);
            begin = lastChance = i + 1;
            width = 0;
            continue;
        }
        if (i > begin && mayBreakBetween(text[i - 1], text[i])) lastChance = i;
        width += advance(text[i]);
        // A hair more than the width is rounding, not a longer text.
        if (greatestWidth <= 0 || width <= greatestWidth + 0.01f || i == begin || isBlank(text[i])) continue;
        const std::size_t end = lastChance > begin ? lastChance : i;
        finish(end, true);
        begin = lastChance = end;
        width = 0;
        i = end - 1;
    }
    finish(text.size(), false);
    return lines;
}

}  // namespace engine
