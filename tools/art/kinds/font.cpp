// The game's font: the brush letters of all pictures, cut down to what the game shows and players write.
#include <fontconfig/fontconfig.h>
#include <hb-subset.h>
#include <iconv.h>

#include <stdexcept>
#include <vector>

#include "../lib/kind.h"

using namespace art;

namespace {

// Fontconfig hands back its nearest match even when the wanted family is missing, so a result
// alone proves nothing. The path is searched for the family name, and any other font ends in an
// exception.
std::string packagedFont() {
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>("LXGW WenKai:bold"));
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result = FcResultNoMatch;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FcChar8* file = nullptr;
    if (found) FcPatternGetString(found, FC_FILE, 0, &file);
    // The string still belongs to the pattern, so it is copied before the pattern is destroyed.
    const std::string path = file ? reinterpret_cast<char*>(file) : "";
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    if (path.find("WenKai") == std::string::npos) throw std::runtime_error("the Chinese font isn't installed");
    return path;
}

// The characters of a double-byte character set, up to a leading byte.
void addCharacterSet(const char* name, unsigned last, hb_set_t* letters) {
    const iconv_t converter = iconv_open("UCS-4LE", name);
    if (converter == reinterpret_cast<iconv_t>(-1)) throw std::runtime_error(std::string("no character set ") + name);
    // Every pair of leading and second byte is tried, and iconv itself tells which of them are
    // characters; the gaps in the table just fail and add nothing.
    for (unsigned high = 0x81; high <= last; ++high) {
        for (unsigned low = 0x40; low < 0xff; ++low) {
            char bytes[] = {static_cast<char>(high), static_cast<char>(low)};
            // The four bytes are written straight into this integer, so the little-endian output
            // needs a little-endian machine.
            uint32_t letter = 0;
            char *in = bytes, *out = reinterpret_cast<char*>(&letter);
            size_t inLeft = 2, outLeft = 4;
            if (iconv(converter, &in, &inLeft, &out, &outLeft) == 0 && inLeft == 0) hb_set_add(letters, letter);
            // Puts the converter back into its starting state, so that a refused pair can't affect
            // the next one.
            iconv(converter, nullptr, nullptr, nullptr, nullptr);
        }
    }
    iconv_close(converter);
}

// Uses a HarfBuzz buffer merely as a UTF-8 decoder: until a buffer is shaped, the codepoint field
// holds the Unicode value and not a glyph number.
std::vector<hb_codepoint_t> lettersOf(const std::string& text) {
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, -1);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    std::vector<hb_codepoint_t> letters;
    for (unsigned i = 0; i < count; ++i) letters.push_back(infos[i].codepoint);
    hb_buffer_destroy(buffer);
    return letters;
}

std::string writeFont(const Args& a) {
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(packagedFont().c_str());
    if (!blob) throw std::runtime_error("can't read the Chinese font");
    hb_face_t* face = hb_face_create(blob, 0);
    hb_subset_input_t* input = hb_subset_input_create_or_fail();
    // This set belongs to the input and is only borrowed: filling it changes the input, and it
    // goes when the input is destroyed.
    hb_set_t* letters = hb_subset_input_unicode_set(input);
    hb_set_add_range(letters, 0x20, 0x17f);
    hb_set_add_range(letters, 0x2000, 0x22ff);  // punctuation, arrows, signs
    hb_set_add_range(letters, 0x2460, 0x27bf);
    hb_set_add_range(letters, 0x3000, 0x303f);
    hb_set_add_range(letters, 0xff00, 0xffef);
    addCharacterSet("GB2312", 0xfe, letters);
    addCharacterSet("BIG5", 0xc6, letters);  // the common half, for names in traditional writing
    // Letters that are in the set already change nothing, so the text may repeat itself or overlap
    // the ranges above.
    for (const hb_codepoint_t letter : lettersOf(a.text("also"))) hb_set_add(letters, letter);
    // Copyright, licence and its address stay; the name is reserved for the whole font.
    hb_set_t* names = hb_subset_input_set(input, HB_SUBSET_SETS_NAME_ID);
    // A new input comes with name entries of its own choosing, so they are cleared before the kept
    // ones go in.
    hb_set_clear(names);
    for (const hb_codepoint_t kept : {0, 13, 14}) hb_set_add(names, kept);
    hb_subset_input_set_flags(input, HB_SUBSET_FLAGS_NO_HINTING | HB_SUBSET_FLAGS_DESUBROUTINIZE);
    hb_face_t* cut = hb_subset_or_fail(face, input);
    if (!cut) throw std::runtime_error("the font can't be cut down");
    hb_blob_t* result = hb_face_reference_blob(cut);
    unsigned size = 0;
    const char* data = hb_blob_get_data(result, &size);
    // The data lives inside the blob, so the bytes are copied out before anything is released.
    std::string bytes(data, size);
    hb_blob_destroy(result);
    hb_face_destroy(cut);
    hb_subset_input_destroy(input);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return bytes;
}
const FileKind font("font", writeFont);

}  // namespace
