#pragma once

#include <map>
#include <string>

namespace server {

// Update packages: "283.zip" in the folder brings version 283.
class Packages {
public:
    static constexpr int firstVersion = 282;  // what a fresh client has

    Packages() = default;
    explicit Packages(const std::string& folder);

    int newest() const { return _files.empty() ? firstVersion : _files.rbegin()->first; }
    // For a request's "flag=d,q,r": the package that brings the version asked for, or the next one above it; null
    // when there is no such package.
    struct Package {
        int version = 0;
        std::string file;
    };
    Package find(const std::string& flag) const;

private:
    std::map<int, std::string> _files;
};

}  // namespace server
