#include <gtest/gtest.h>

#include "Classes/net/ChatMessages.h"

using namespace std::string_literals;

namespace {

std::string hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        char digits[4];
        std::snprintf(digits, sizeof(digits), "%02x ", byte);
        text += digits;
    }
    return text;
}

std::string framed(std::string_view message, std::int32_t length) {
    return std::string(reinterpret_cast<const char*>(&length), 4).append(message);
}
std::string framed(std::string_view message) {
    return framed(message, std::int32_t(message.size()));
}

TEST(ChatMessages, LieAsTheServerReadsThem) {
    EXPECT_EQ(hex(chat::heartbeatMessage()), "08 00 00 00 00 00 00 00 ");
    const std::string login = chat::loginMessage(10086, 2, "abc");
    EXPECT_EQ(hex(login.substr(0, 20)), "30 00 00 00 01 00 00 00 66 27 00 00 02 00 00 00 61 62 63 00 ");
    EXPECT_EQ(login.size(), 48u);
    const std::string line = chat::worldMessageOf(10086, 2, "hi");
    EXPECT_EQ(hex(line.substr(0, 20)), "90 00 00 00 02 00 64 00 66 27 00 00 02 00 00 00 68 69 00 00 ");
    EXPECT_EQ(line.size(), 144u);

    // Cut at a character's end, with a zero behind.
    std::string name;
    for (int i = 0; i < 11; ++i) name += "仙";
    EXPECT_EQ(chat::loginMessage(1, 0, name).substr(16), name.substr(0, 30) + "\0\0"s);
    EXPECT_EQ(chat::worldMessageOf(1, 0, std::string(200, 'x')).substr(16), std::string(127, 'x') + "\0"s);
}

TEST(ChatMessages, ReadsLinesAndRefusesShortOnes) {
    std::string line = "\x3b\0\0\0\2\0\x64\0"s + "\x66\x27\0\0\2\0\0\0"s + "\0\x4e\x72\x53\0\0\0\0"s + "abc" +
                       std::string(29, '\0') + "hi\0"s;
    ASSERT_EQ(line.size(), 59u);
    const auto read = chat::WorldLine::read(line);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->userId, 10086u);
    EXPECT_EQ(read->vipLevel, 2u);
    EXPECT_EQ(read->time, 1400000000);
    EXPECT_EQ(read->name, "abc");
    EXPECT_EQ(read->text, "hi");
    // A text without its zero ends with the message, and so does a name that fills its field.
    line.replace(24, 32, std::string(32, 'n'));
    line.pop_back();
    EXPECT_EQ(chat::WorldLine::read(line)->name, std::string(32, 'n'));
    EXPECT_EQ(chat::WorldLine::read(line)->text, "hi");
    EXPECT_FALSE(chat::WorldLine::read(line.substr(0, 56)));
}

TEST(FrameReader, PutsMessagesTogetherHoweverTheyArrive) {
    const std::string login = chat::loginMessage(1, 2, "a"), beat = chat::heartbeatMessage();
    const std::string bytes = framed(login) + framed("", 0) + framed("", -5) + framed("1234567") +
                              framed(login.substr(0, 20)) +  // says 48
                              framed(login + beat) +         // says 48 as well
                              framed(beat) + framed(login);
    for (const std::size_t step : {bytes.size(), std::size_t(1), std::size_t(7), std::size_t(50)}) {
        chat::FrameReader reader;
        std::vector<std::string> messages;
        for (std::size_t at = 0; at < bytes.size(); at += step) {
            reader.add(std::string_view(bytes).substr(at, step));
            while (auto message = reader.next()) messages.push_back(*message);
        }
        EXPECT_EQ(messages, (std::vector<std::string>{login, beat, login})) << step;
        EXPECT_FALSE(reader.isBroken());
        reader.add(framed("", chat::FrameReader::longest + 1));
        EXPECT_FALSE(reader.next());
        EXPECT_TRUE(reader.isBroken());
    }
}

}  // namespace
