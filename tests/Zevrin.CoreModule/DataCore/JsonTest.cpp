/*
 * Tests reading JSON into reflected structs and writing it back. Two nested structs with telling
 * default values show which fields a text has touched. The cases cover an exact round trip,
 * partial updates over existing values, errors that name the path of the field and leave the
 * object alone, texts of megabytes, and values that JSON cannot express.
 */
#include "Zevrin.CoreModule/DataCore/Json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Errors.h"

namespace json_test {

enum class Grade : int16_t { Low, High };

// The defaults are not zero, so a field left alone differs from a cleared one.
struct Leaf {
    std::string name = "leaf";
    int32_t count = 7;
};

struct Tree {
    bool flag = false;
    uint8_t byte = 0;
    int16_t small = 0;
    int64_t big = 0;
    float single = 0;
    double precise = 0;
    Grade grade = Grade::Low;
    Leaf leaf;
    // The old entry shows whether a list is replaced or merged into.
    std::vector<Leaf> leaves = {{"old", 1}};
    std::array<int32_t, 2> pair = {1, 2};
};

}  // namespace json_test

REFLECT(json_test::Leaf);
REFLECT(json_test::Tree);

namespace json_test {
namespace {

using namespace zevrin;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Json, EveryKindOfFieldIsReadAndWrittenBack) {
    // The values sit at the edges of their types. 9007199254740993 is 2^53 + 1, which a double
    // cannot hold, so integers must not pass through one. The text has no spaces and keeps the
    // declaration order, because the written form must match it exactly.
    const std::string text = R"({"flag":true,"byte":255,"small":-32768,"big":9007199254740993,"single":0.1,)"
                             R"("precise":1e-300,"grade":1,"leaf":{"name":"灵\"\\\n\u0001","count":-1},)"
                             R"("leaves":[{"name":"a","count":2},{"name":"","count":3}],"pair":[5,6]})";
    const auto tree = JsonHelper::Parse<Tree>(text);

    EXPECT_EQ(tree.big, 9007199254740993);
    EXPECT_EQ(tree.single, 0.1f);
    EXPECT_EQ(tree.grade, Grade::High);
    EXPECT_EQ(tree.leaf.name, "灵\"\\\n\x01");
    EXPECT_EQ(JsonHelper::ToJson(tree), text);
}

TEST(Json, ReadingChangesOnlyNamedFieldsAndReplacesWholeLists) {
    Tree tree;
    tree.small = 5;
    // A byte order mark is skipped, and unknown keys are ignored, including "Small", as case
    // matters. A null keeps the old value. The fixed array changes only its first element, while
    // the list gets a new entry with default name "leaf", not "old".
    JsonHelper::Overwrite(
        "\xEF\xBB\xBF"
        R"({"pair":[9],"leaves":[{"count":2}],"Small":1,"other":{"x":[1]},"single":3,"leaf":{"name":null}})",
        tree);

    EXPECT_EQ(tree.small, 5);
    EXPECT_EQ(tree.single, 3);
    EXPECT_EQ(tree.leaf.name, "leaf");
    ASSERT_EQ(tree.leaves.size(), 1u);
    EXPECT_EQ(tree.leaves[0].name, "leaf");
    EXPECT_THAT(tree.pair, testing::ElementsAre(9, 2));
}

// Several texts set flag before the faulty part. It must still be false afterwards, so nothing
// reaches the object until the whole text has been accepted.
TEST(Json, AnErrorNamesTheFieldAndKeepsTheOldValues) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"flag":true,"leaves":[{},{"count":"1"}]})", "leaves[1].count: expected an integer"},
        {R"({"flag":true,"byte":256})", "byte: 256 is out of range"},
        {R"({"byte":-1})", "byte: -1 is out of range"},
        {R"({"leaf":{"count":2147483648}})", "leaf.count: 2147483648 is out of range"},
        {R"({"small":1.5})", "small: expected an integer"},
        {R"({"single":1e39})", "single: "},
        {R"({"pair":[1,2,3]})", "pair: more than 2"},
        {R"({"leaves":{}})", "leaves: expected an array"},
        {R"({"leaf":{"nmae":""}})", "leaf.nmae: unknown field"},
        {"[]", "expected an object"},
        {"null", "expected an object"},
        {R"({"flag":true)", "malformed JSON"},
        {R"({"flag":true} x)", "malformed JSON"},
        {"", "malformed JSON"},
    };
    for (const auto& [text, message] : cases) {
        Tree tree;
        // Rejecting unknown keys is a choice of the caller; it turns the misspelt "nmae" into an
        // error, where the previous test ignored such keys.
        const auto read = [&, text = text] { JsonHelper::Overwrite(text, tree, UnknownKeys::Reject); };
        EXPECT_THAT(read, ThrowsMessage<FormatError>(HasSubstr(message))) << text;
        EXPECT_FALSE(tree.flag) << text;
    }
}

// The reader handles texts of several megabytes in a different way, for speed.
TEST(Json, ReadsALargeTextAndFindsAnErrorAtItsEnd) {
    Tree tree;
    // 3000 names of 1000 characters make about 3 MB.
    tree.leaves.assign(3000, {std::string(1000, 'x'), 1});
    const std::string text = JsonHelper::ToJson(tree);

    // A plain comparison keeps a failure from printing both huge texts.
    EXPECT_TRUE(JsonHelper::ToJson(JsonHelper::Parse<Tree>(text)) == text);
    // Only the final brace is cut off, so the error appears after everything else was read.
    EXPECT_THROW(JsonHelper::Parse<Tree>(std::string_view(text).substr(0, text.size() - 1)), FormatError);
}

TEST(Json, ValuesThatJsonLacksAreWrittenAsValidJson) {
    Tree tree;
    tree.single = NAN;
    tree.leaf.name = "a\xff";
    const auto copy = JsonHelper::Parse<Tree>(JsonHelper::ToJson(tree));
    // The default of this field is also 0, so the result is the same whether the writer puts 0 or
    // null for NaN.
    EXPECT_EQ(copy.single, 0);
    EXPECT_EQ(copy.leaf.name, "a\uFFFD");
}

}  // namespace
}  // namespace json_test
