#pragma once

#include <cstdint>
#include <string>

// Reads the parts of a battle map's file in turn. Behind its end everything is 0 or empty.
class MapReader {
public:
    MapReader(std::string name, std::string bytes) : _name(std::move(name)), _bytes(std::move(bytes)) {}
    const std::string& name() const { return _name; }  // the file's

    int byte() { return number<std::uint8_t>(); }
    int shortNumber() { return number<std::int16_t>(); }
    int number() { return number<std::int32_t>(); }
    std::string text() {
        const auto length = std::size_t(byte());
        if (!take(length)) return {};
        return _bytes.substr(_at - length, length);
    }
    // Something that was read didn't fit into the file any more.
    bool ended() const { return _ended; }

private:
    template <class T>
    T number() {
        std::uint32_t value = 0;
        if (!take(sizeof(T))) return 0;
        for (std::size_t i = 0; i < sizeof(T); ++i)
            value |= std::uint32_t(std::uint8_t(_bytes[_at - sizeof(T) + i])) << (8 * i);
        return static_cast<T>(value);
    }
    bool take(std::size_t count) {
        _ended = _ended || count > _bytes.size() - _at;
        if (!_ended) _at += count;
        return !_ended;
    }

    const std::string _name, _bytes;
    std::size_t _at = 0;
    bool _ended = false;
};
