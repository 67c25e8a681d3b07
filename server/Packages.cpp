#include "server/Packages.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

namespace server {

Packages::Packages(const std::string& folder) {
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(folder, error)) {
        const int version = std::atoi(file.path().stem().c_str());
        if (version > firstVersion && file.path().extension() == ".zip") _files[version] = file.path();
    }
}

Packages::Package Packages::find(const std::string& flag) const {
    long long divisor = 0, quotient = 0, rest = 0;
    if (std::sscanf(flag.c_str(), "%9lld,%9lld,%9lld", &divisor, &quotient, &rest) != 3) return {};
    for (const auto& [version, file] : _files)
        if (version >= divisor * quotient + rest) return {version, file};
    return {};
}

}  // namespace server
