#include "kind.h"

#include <filesystem>
#include <stdexcept>

namespace art {
namespace {

std::map<std::string, Kind>& kinds() {
    static std::map<std::string, Kind> all;
    return all;
}

void enter(const std::string& name, const Kind& kind) {
    if (!kinds().emplace(name, kind).second) throw std::logic_error("two kinds of drawing are called " + name);
}

}  // namespace

double Args::number(const std::string& key, double otherwise) const {
    const auto found = _values.find(key);
    if (found == _values.end()) return otherwise;
    size_t read = 0;
    double value = 0;
    try {
        value = std::stod(found->second, &read);
    } catch (const std::exception&) {
        read = 0;
    }
    if (read == 0 || read != found->second.size()) {
        throw std::runtime_error(name + ": " + key + " wants a number, found \"" + found->second + "\"");
    }
    return value;
}

Kind::Kind(const std::string& name, Painter painter, const char* path)
    : paint(std::move(painter)), file(std::filesystem::path(path).filename()) {
    enter(name, *this);
}

Kind::Kind(const std::string& name, Writer writer, const char* path, int)
    : write(std::move(writer)), file(std::filesystem::path(path).filename()) {
    enter(name, *this);
}

const Kind& Kind::find(const std::string& name) {
    const auto found = kinds().find(name);
    if (found == kinds().end()) throw std::runtime_error("no kind of drawing is called \"" + name + "\"");
    return found->second;
}

}  // namespace art
