#include "gameBase/archives/ABObjectPool.h"

#include <gmock/gmock.h>

#include "ArchiveFixture.h"
#include "engine/scene/Node.h"
#include "engine/system/Files.h"
#include "gameBase/archives/ABObjectCacheNode.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;

class ABObjectPoolTest : public ArchiveFixture {
protected:
    ABObjectPoolTest() {
        content.Write("art/units/1.xml", "<Node name='unit'/>");
        content.Write("art/effects/1.xml", "<Node/>");
        content.Write("art/empty.txt", "");
        content.Write("art/faulty.xml", "<NoSuchElement/>");
        Start();
    }

    static ABObjectPool& Pool() { return ABObjectPool::Instance(); }
    static int CachedCount(const std::string& abName) { return Pool().GetCacheNode(abName)->GetNode()->ChildCount(); }

    /// Requests `count` objects from the pool and returns them.
    static std::vector<Ref<Node>> Take(const std::string& abName, int count = 1) {
        std::vector<Ref<Node>> taken;
        for (int i = 0; i < count; ++i) {
            Pool().Load(abName, nullptr, [&](Node* object, const std::string&) {
                taken.push_back(object);
                return true;
            });
        }
        Settle();
        return taken;
    }

    static void GiveBack(const std::vector<Ref<Node>>& objects) {
        for (const Ref<Node>& object : objects) ABObjectPool::TryRecycleOrDestory(object.Get());
    }
};

TEST_F(ABObjectPoolTest, KeepsFiveInactiveObjectsAndReusesTheNewestFirst) {
    const std::vector<Ref<Node>> objects = Take("units/1", 6);
    GiveBack(objects);
    EXPECT_FALSE(objects[5]);
    EXPECT_FALSE(objects[4]->IsActiveInHierarchy());

    Manager().UnloadAllAnGC();
    const std::vector<Ref<Node>> again = Take("units/1", 6);
    EXPECT_EQ(again[0], objects[4]);
    EXPECT_TRUE(again[0]->IsActiveInHierarchy());
    EXPECT_EQ(again[5]->Name(), "unit");
    EXPECT_FALSE(Manager().TryGet("units/1"));
}

TEST_F(ABObjectPoolTest, AnswersTheNewestRequestFirstAndSkipsDestroyedOwners) {
    std::string order;
    Node* leaver = Node::Create("leaver");
    for (const char tag : {'1', 'x', '!', '2'}) {
        Pool().Load("units/1", tag == 'x' ? leaver : nullptr, [&order, tag](Node*, const std::string&) {
            if (tag == '!') throw Error("broken caller");
            order += tag;
            return true;
        });
    }
    leaver->Destroy();
    Settle();
    EXPECT_EQ(order, "21");
    EXPECT_TRUE(log.TakeError("broken caller"));
}

TEST_F(ABObjectPoolTest, AnswersNullWhenAnObjectCannotBeLoaded) {
    Files::Remove(content.ArchivePath("effects/1"));
    const std::pair<std::string, std::string> cases[] = {
        {"unlisted", "load unlisted failed!"},
        {"effects/1", "Load [effects/1] failed!"},
        {"empty", "holds no template"},
        {"faulty", "content/art/faulty.xml:1"},
    };
    log.ExpectError("open ab[effects/1] failed!");
    for (const auto& [abName, error] : cases) {
        EXPECT_THAT(Take(abName), ElementsAre(nullptr)) << abName;
        EXPECT_TRUE(log.TakeError(error)) << abName;
    }
}

TEST_F(ABObjectPoolTest, ARequestRepeatedAfterAFailureIsAnswered) {
    const std::string path = content.ArchivePath("units/1");
    Files::Move(path, path + ".away");
    Node* received = nullptr;
    Pool().Load("units/1", nullptr, [&](Node*, const std::string& abName) {
        Files::Move(path + ".away", path);
        Pool().Load(abName, nullptr, [&](Node* object, const std::string&) { return (received = object) != nullptr; });
        return false;
    });
    Settle();
    EXPECT_TRUE(received);
    log.ExpectError("[units/1] failed!");
}

TEST_F(ABObjectPoolTest, OffersFurtherObjectsWhileTheCallerRefusesThem) {
    const std::vector<Ref<Node>> objects = Take("units/1", 3);
    GiveBack(objects);
    int offers = 0;
    Pool().Load("units/1", nullptr, [&](Node* object, const std::string&) {
        if (++offers == 1) ABObjectPool::TryRecycleOrDestory(object);
        return offers == 3;
    });
    EXPECT_TRUE(log.TakeError("duplicate recycle : unit, destroy!"));
    EXPECT_FALSE(objects[2]);
    EXPECT_FALSE(objects[1]->IsActiveInHierarchy());
    EXPECT_EQ(objects[0]->Parent(), nullptr);

    const Ref<Node> stranger = Node::Create("stranger");
    GiveBack({stranger, nullptr});
    EXPECT_FALSE(stranger);
}

TEST_F(ABObjectPoolTest, RulesSetTheCacheSizesAndWhichCachesSurviveASceneChange) {
    Pool().cacheSetting.LoadConfig(R"({"rules": [{"abNameMatch": "effects/", "priority": 1000, "cacheSize": 3},
                                                 {"abNameMatch": "", "priority": 100, "cacheSize": 2}]})");
    Pool().cacheSetting.LoadConfig(R"({"rules": [)");
    EXPECT_EQ(log.TakeErrors().size(), 1u);
    const std::vector<Ref<Node>> lateEffect = Take("effects/1");
    GiveBack(Take("effects/1", 4));
    GiveBack(Take("units/1", 4));
    EXPECT_EQ(CachedCount("effects/1"), 3);

    Pool().DefaultCleanCache();
    EXPECT_FALSE(Pool().GetCacheNode("effects/1"));
    EXPECT_EQ(CachedCount("units/1"), 2);
    GiveBack(lateEffect);
    EXPECT_FALSE(lateEffect[0]) << "its cache is gone";
    EXPECT_TRUE(Take("effects/1").at(0));
}

}  // namespace
}  // namespace tyrsk
