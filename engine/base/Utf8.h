/*
 * Converts between UTF-8 and code points and shortens text at a character's edge. Decoding checks
 * each sequence and, after a broken one, goes on at the very next byte; encoding doesn't check its
 * input.
 */
#pragma once

#include <string>
#include <string_view>

namespace engine {

// The characters of a UTF-8 text, in place of what the list held. Each broken byte reads as U+FFFD.
inline void readCharacters(std::string_view text, std::u32string& characters) {
    characters.clear();
    characters.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        const auto first = static_cast<unsigned char>(text[at]);
        const std::size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
        char32_t value = length == 1 ? first : first & (0x7F >> length);
        // Bytes that can't begin a character are refused here: 0x80 to 0xC1 and 0xF5 upwards.
        bool whole = (first < 0x80 || (first >= 0xC2 && first < 0xF5)) && at + length <= text.size();
        for (std::size_t i = 1; whole && i < length; ++i) {
            const auto next = static_cast<unsigned char>(text[at + i]);
            whole = (next & 0xC0) == 0x80;
            value = value << 6 | (next & 0x3F);
        }
        // Refuses surrogates and values written longer than needed, such as E0 80 80 for 0.
        whole = whole && value <= 0x10FFFF && (value < 0xD800 || value > 0xDFFF) && (length < 3 || value >= 0x800) &&
                (length < 4 || value >= 0x10000);
        characters.push_back(whole ? value : U'\xFFFD');
        at += whole ? length : 1;
    }
}
inline std::u32string charactersOf(std::string_view text) {
    std::u32string characters;
    readCharacters(text, characters);
    return characters;
}

// As much of the text as fits into so many bytes without cutting a character.
inline std::string_view cutAtCharacter(std::string_view text, std::size_t longest) {
    if (text.size() <= longest) return text;
    while (longest > 0 && (text[longest] & 0xC0) == 0x80) --longest;
    return text.substr(0, longest);
}

inline std::string utf8From(std::u32string_view characters) {
    std::string text;
    for (const char32_t c : characters) {
        if (c < 0x80) {
            text += static_cast<char>(c);
            continue;
        }
        const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        // The shift makes the lead byte's mark: 0xC0, 0xE0 or 0xF0. U+20AC has more = 2 and gives
        // E2 82 AC.
        text += static_cast<char>((0xF00 >> (more + 1) & 0xFF) | c >> (6 * more));
        for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (c >> (6 * i) & 0x3F));
    }
    return text;
}

}  // namespace engine
