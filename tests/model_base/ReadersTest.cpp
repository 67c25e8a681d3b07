#include <gtest/gtest.h>

#include "engine/base/Digest.h"
#include "engine/base/Json.h"
#include "engine/base/Plist.h"

using namespace engine;

namespace {

TEST(Json, ReadsOfEveryKind) {
    struct Case {
        const char* json;
        int integer;
        double real;
        std::string text;
        int looseInteger;
        std::string looseText;
    };
    const Case cases[] = {
        // strict: -1 and "-" are the defaults
        {"7", 7, 7, "-", 7, "7"},
        {"-7", -7, -7, "-", -7, "-7"},
        {"7.9", 7, 7.9, "-", 0, ""},
        {"-7.9", -7, -7.9, "-", 0, ""},
        {"7.0", 7, 7, "-", 0, ""},
        {"2147483647", 2147483647, 2147483647, "-", 2147483647, "2147483647"},
        {"2147483648", -1, 2147483648, "-", 0, "2147483648"},
        {"18446744073709551615", -1, 18446744073709551615.0, "-", 0, "18446744073709551615"},
        {"1e300", -1, 1e300, "-", 0, ""},
        {"true", -1, -1, "-", 0, ""},
        {"null", -1, -1, "-", 0, ""},
        {"[1]", -1, -1, "-", 0, ""},
        {"{\"a\":1}", -1, -1, "-", 0, ""},
        {"\"\"", -1, -1, "", 0, ""},
        {"\"12ab\"", -1, -1, "12ab", 12, "12ab"},
        {"\" -3\"", -1, -1, " -3", -3, " -3"},
        {"\"上仙\"", -1, -1, "上仙", 0, "上仙"},
        {"\"99999999999999999999\"", -1, -1, "99999999999999999999", 2147483647, "99999999999999999999"},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.json);
        const auto value = json::parse(expected.json);
        ASSERT_TRUE(value);
        EXPECT_EQ(json::integer(*value, -1), expected.integer);
        EXPECT_EQ(json::real(*value, -1), expected.real);
        EXPECT_EQ(json::text(*value, "-"), expected.text);
        EXPECT_EQ(json::looseInteger(*value), expected.looseInteger);
        EXPECT_EQ(json::looseText(*value), expected.looseText);
        // Members and elements of what has none.
        EXPECT_TRUE(json::member(*value, "b").isNull());
        EXPECT_TRUE(json::element(*value, 1).isNull());
    }
}

TEST(Json, ParsesAndWrites) {
    const auto value =
        json::parse("/* note */ {\"b\": [1, {\"c\": \"{\\\"d\\\": 4}\"}], // more\n \"Z\": \"仙\\n\", \"a\": 0.5}");
    ASSERT_TRUE(value);
    EXPECT_EQ(json::write(*value), "{\"Z\":\"仙\\n\",\"a\":0.5,\"b\":[1,{\"c\":\"{\\\"d\\\": 4}\"}]}\n");
    const auto& text = json::member(json::element(json::member(*value, "b"), 1), "c");
    EXPECT_EQ(json::integer(json::member(json::nested(text), "d")), 4);
    EXPECT_TRUE(json::nested(json::parse("\"{broken\"").value()).isNull());
    EXPECT_TRUE(json::nested(*value).isNull());

    const std::string deep(100000, '[');
    for (const std::string& broken : {std::string(), std::string("{"), std::string("{\"a\":}"), deep,
                                      deep + std::string(deep.size(), ']'), std::string("\xEF\xBB\xBF{}")}) {
        EXPECT_FALSE(json::parse(broken)) << broken.substr(0, 20);
    }
}

TEST(Digest, KnownTexts) {
    EXPECT_EQ(md5Text(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5Text("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(md5("abc")[0], 0x90);
    EXPECT_NE(md5Text(std::string_view("a\0b", 3)), md5Text("a"));
}

TEST(Plist, KeepsOrderAndReadsTolerantly) {
    const auto root = Plist::parse(R"(<?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
        <plist version="1.0"><dict>
            <key>z</key><integer>-12</integer>
            <key>a</key><real> 2.75 </real>
            <!-- a remark -->
            <key>text</key><string>上仙 &lt;1&gt;<![CDATA[ & ]]></string>
            <key>blank</key><string> </string>
            <key>yes</key><true/>
            <key>list</key><array><integer>5</integer><dict><key>b</key><string/></dict></array>
            <key>huge</key><integer>99999999999</integer>
            <key>no number</key><real>nan</real>
        </dict></plist>)");
    ASSERT_TRUE(root);
    std::string order;
    for (const auto& [name, value] : root->members()) order += name + ",";
    EXPECT_EQ(order, "z,a,text,blank,yes,list,huge,no number,");

    const Plist& plist = *root;
    EXPECT_EQ(plist["z"].integer(), -12);
    EXPECT_EQ(plist["z"].real(), -12);
    EXPECT_EQ(plist["a"].real(), 2.75);
    EXPECT_EQ(plist["a"].integer(), 2);
    EXPECT_EQ(plist["text"].text(), "上仙 <1> & ");
    EXPECT_EQ(plist["blank"].text(), " ");
    EXPECT_TRUE(plist["yes"].boolean());
    EXPECT_EQ(plist["list"].items().size(), 2u);
    EXPECT_EQ(plist["list"].items()[1]["b"].kind(), Plist::Kind::text);
    EXPECT_EQ(plist["huge"].integer(3), 3);
    EXPECT_EQ(plist["no number"].real(3), 0);

    // Absent, or of another kind.
    EXPECT_TRUE(plist["b"]["c"].isNull());
    EXPECT_EQ(plist["text"].integer(4), 4);
    EXPECT_EQ(plist["z"].text(), "");
    EXPECT_TRUE(plist["z"].items().empty());
}

TEST(Plist, RefusesWhatIsBroken) {
    std::string deep;
    for (int i = 0; i < 50000; ++i) deep += "<array>";
    const std::string cases[] = {"",
                                 "no xml",
                                 "<plist/>",
                                 "<plist><dict><key>a</key></dict></plist>",
                                 "<plist><dict><integer>1</integer></dict></plist>",
                                 "<plist><dict></plist>",
                                 "<plist><dict><key>a</key><key>b</key></dict></plist>",
                                 "<plist><thing/></plist>",
                                 "<plist>" + deep};
    for (const auto& broken : cases) EXPECT_FALSE(Plist::parse(broken)) << broken.substr(0, 60);
}

}  // namespace
