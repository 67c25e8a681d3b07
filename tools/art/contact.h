#pragma once

#include <filesystem>

// One picture or more for each sheet, in OUT/contact: every frame at its own size with its name below.
void writeContactSheets(const std::filesystem::path& out);
