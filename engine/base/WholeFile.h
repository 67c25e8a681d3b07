#pragma once

#include <string>
#include <string_view>

namespace engine {

// The folder that the running program lies in, with "/" at the end.
std::string programFolder();

// By path, past the search folders. Empty when the file is missing, empty or no file.
std::string readWhole(const std::string& path);
// Whole or not at all, even when the power fails: first beside the old file, then in its place. With a backup the old
// file stays under that path.
bool writeWhole(const std::string& path, std::string_view bytes, const std::string& backup = {});

// A folder and everything in it: true when a power failure can't take it back.
bool bringToDisk(const std::string& folder);

}  // namespace engine
