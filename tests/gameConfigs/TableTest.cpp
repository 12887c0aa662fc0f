/*
 * Exercises the kinds of tables behind the configuration: tables with a number or text key, lists
 * that keep duplicates, and hot tables that a new file replaces as a whole. Records arrive either
 * from a MemoryProvider through LoadConfigs or directly through AddRecords. The tables belong to
 * the current runtime, and the tests read them by key, by position or with a condition.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "MemoryProvider.h"
#include "Zevrin.CoreModule/Errors.h"
#include "gameConfigs/ConfigDataTools.h"
#include "gameConfigs/tables/HotTables.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MallShop.h"
#include "gameConfigs/tables/Recharge.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "support/core/Tables.h"
#include "support/core/TestPaths.h"

namespace config {
namespace {

using support::AddRecords;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using zevrin::FormatError;

std::vector<std::string> ItemNames() {
    std::vector<std::string> names;
    for (const ItemTmpl& item : ItemTmpl::configs()) names.push_back(item.name);
    return names;
}

TEST(Table, ALaterRecordReplacesTheOneWithItsKey) {
    tyrsk::MemoryProvider source;
    source.files["ItemTmpl_EquipTmpl.json"] = R"({"data":[{"id":7,"name":"equip","level":3},{"id":2,"name":"two"}]})";
    // This file is read second. Its record 7 takes the place of the first one in the order, and
    // its unknown field "newer" is ignored.
    source.files["ItemTmpl.json"] = R"({"data":[{"name":"keyless","newer":1},{"id":7,"name":"item"}]})";
    ItemTmpl::configs().LoadConfigs(source);

    EXPECT_THAT(ItemNames(), ElementsAre("item", "two", "keyless"));
    // The earlier record had level 3. Replacing does not merge, so the field is back at its
    // default.
    EXPECT_EQ(ItemTmpl::Find(7)->level, 0);
    // A record without an id gets the key 0.
    EXPECT_EQ(ItemTmpl::Find(0)->name, "keyless");
    EXPECT_EQ(ItemTmpl::Find(8), nullptr);

    // FindAll appends to the list, so the element that is already there must remain.
    std::vector<const ItemTmpl*> found = {nullptr};
    ItemTmpl::configs().FindAll([](const ItemTmpl& item) { return item.id > 0; }, found);
    EXPECT_THAT(found, ElementsAre(nullptr, ItemTmpl::Find(7), ItemTmpl::Find(2)));
}

TEST(Table, RecordsRemainValidAfterAReloadAndBelongToOneRuntime) {
    // The long name lives in memory of its own, so reading it later also shows that the record was
    // not destroyed.
    AddRecords<ItemTmpl>(R"({"id":1,"name":"a name too long to be stored inline"})");
    const ItemTmpl* kept = ItemTmpl::Find(1);
    {
        zevrin::Runtime other;
        EXPECT_TRUE(ItemTmpl::configs().IsConfigsEmpty());
    }
    tyrsk::MemoryProvider source;
    // An object without "data" is valid and empties the table on a reload.
    source.files["ItemTmpl.json"] = "{}";
    ItemTmpl::configs().LoadConfigs(source);

    EXPECT_TRUE(ItemTmpl::configs().IsConfigsEmpty());
    EXPECT_EQ(ItemTmpl::Find(1), nullptr);
    EXPECT_EQ(kept->name, "a name too long to be stored inline");
}

TEST(Table, AMalformedFileIsNamedInTheErrorAndStoresNoRecord) {
    tyrsk::MemoryProvider source;
    source.files["ItemTmpl_EquipTmpl.json"] = R"({"data":[{"id":1,"name":"equip"}]})";
    // The second id is a text where a number is needed. Record 2 before it is valid, but it is not
    // stored either.
    source.files["ItemTmpl.json"] = R"({"data":[{"id":2},{"id":"3"}]})";
    EXPECT_THAT([&] { ItemTmpl::configs().LoadConfigs(source); },
                ThrowsMessage<FormatError>(HasSubstr("ItemTmpl.json: data[1].id")));
    EXPECT_THAT(ItemNames(), ElementsAre("equip"));

    const support::TempFolder empty;
    // A folder given by its path must contain the table's files, whereas a provider may lack them.
    EXPECT_THROW(ItemTmpl::configs().LoadConfigs(empty.Path()), zevrin::IOError);
}

TEST(Table, AListKeepsDuplicatesAndFindsTheFirst) {
    AddRecords<MallShop>(R"({"id":1,"price":5},{"id":1,"price":6})");
    EXPECT_EQ(MallShop::configs().Find([](const MallShop& offer) { return offer.id == 1; })->price, 5);
    // At counts positions from 0, so it reaches the second offer with the same id, which Find
    // passes over.
    EXPECT_EQ(MallShop::configs().At(1)->price, 6);
    EXPECT_EQ(MallShop::configs().At(2), nullptr);
}

TEST(Table, ProductsAreKeyedByTextAndNeedTheirKey) {
    AddRecords<Recharge>(R"({"productId":"jade","goodsPrice":6},{"productId":"jade","goodsPrice":30})");
    EXPECT_EQ(Recharge::Find("jade")->goodsPrice, 30);
    EXPECT_EQ(Recharge::Find("Jade"), nullptr);
    // Unlike an item without an id, a product without its key is an error.
    EXPECT_THROW(AddRecords<Recharge>(R"({"goodsPrice":1})"), FormatError);
}

TEST(Table, AHotTableFindsTheLastMatchAndOnlyAValidFileReplacesIt) {
    auto& table = HotMohunta::configs();
    tyrsk::MemoryProvider source;
    // Every call replaces the same file and loads it again, so the steps below build on each
    // other.
    const auto load = [&](const char* json) {
        source.files["HotMohunta.json"] = json;
        table.LoadConfigs(source);
    };

    load(R"({"data":[{"id":1,"level":9},{"id":2,"level":9},{"id":3}]})");
    // Two records have level 9. A hot table searches from the end, so the second one wins.
    EXPECT_EQ(table.Find([](const HotMohunta& floor) { return floor.level == 9; })->id, 2);
    EXPECT_THROW(load("{"), FormatError);
    // The failed load must leave the previous records usable.
    EXPECT_EQ(HotMohunta::Find(1)->level, 9);

    load(R"({"data":[{"id":3,"level":4}]})");
    EXPECT_EQ(HotMohunta::Find(3)->level, 4);
    EXPECT_EQ(HotMohunta::Find(1), nullptr);

    load(R"({"data":[{"id":5},{"id":5}]})");
    // The load accepted the duplicate id; the error appears at the lookup by key and names the
    // file.
    EXPECT_THAT([] { HotMohunta::Find(1); }, ThrowsMessage<FormatError>(HasSubstr("HotMohunta.json")));
    // An empty text counts as a valid file without records.
    load("");
    EXPECT_TRUE(table.IsConfigsEmpty());
}

TEST(ConfigDataTools, FindSkillFallsBackToLowerLevels) {
    AddRecords<SkillTmpl>(R"({"id":12301},{"id":12340},{"id":12342},{"id":12351})");
    // The fallback does not look for the nearest lower id: 12345 gives 12340 although 12342
    // exists, and 12305 gives 12301. For 12355 neither 12351 nor the records of the forties are
    // used, so nothing is found.
    const std::pair<int32_t, int32_t> cases[] = {{12342, 12342}, {12345, 12340}, {12305, 12301}, {12355, 0}, {99, 0}};
    for (const auto& [key, expected] : cases) {
        const SkillTmpl* skill = ConfigDataTools::FindSkill(key);
        EXPECT_EQ(skill ? skill->id : 0, expected) << key;
    }
}

}  // namespace
}  // namespace config
