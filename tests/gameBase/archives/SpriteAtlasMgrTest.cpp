#include "gameBase/archives/SpriteAtlasMgr.h"

#include <gmock/gmock.h>

#include "ArchiveFixture.h"
#include "engine/assets/Assets.h"
#include "engine/render/Sprite.h"
#include "engine/system/Files.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;

const std::string kItems = "icons_atlas_item";

class SpriteAtlasMgrTest : public ArchiveFixture {
protected:
    SpriteAtlasMgrTest() {
        content.Write(
            "art/icons_atlas_item.atlas/a.sprites",
            "<sprites><svg name='1203' width='2' height='2'/><svg name='-5' width='2' height='2'/></sprites>");
        Start();
        SpriteAtlasMgr::InitInstance();
    }

    static SpriteAtlasMgr& Atlases() { return SpriteAtlasMgr::Instance(); }
};

TEST_F(SpriteAtlasMgrTest, CodeAndLayoutsShareOneCopyThatRemainsAfterTheArchiveCloses) {
    const SpritePtr sprite = Atlases().GetSprite(kItems, 1203);
    ASSERT_TRUE(sprite);
    Manager().UnloadAllAnGC();
    Atlases().PreloadSpriteAtlas(kItems);
    EXPECT_TRUE(Manager().IsIdle());
    EXPECT_EQ(Atlases().GetSprite(kItems, "1203"), sprite);
    EXPECT_EQ(Assets::Find<Sprite>("@icons_atlas_item:1203"), sprite);
    EXPECT_EQ(Atlases().GetSprite(kItems, -5)->Name(), "-5");
    EXPECT_EQ(Atlases().LoadSpriteAtlas(kItems).ToString(), "icons_atlas_item[-5,1203]");
}

TEST_F(SpriteAtlasMgrTest, AMissingAtlasIsReportedOnceAndAMissingSpriteEveryTime) {
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(Atlases().GetSprite("nowhere", 1));
        EXPECT_FALSE(Atlases().GetSprite(kItems, 1));
    }
    const std::string noSprite = "SpriteAtlas[icons_atlas_item] GetSprite[1] null! spriteCount=2";
    EXPECT_THAT(log.TakeErrors(), ElementsAre("SpriteAtlasMgr LoadSpriteAtlas NULL:nowhere", noSprite, noSprite));
}

TEST_F(SpriteAtlasMgrTest, APreloadReplacesAnEntryThatFailedToLoad) {
    const std::string path = content.ArchivePath(kItems);
    Atlases().PreloadSpriteAtlas(kItems);
    Files::Move(path, path + ".away");
    EXPECT_FALSE(Atlases().GetSprite(kItems, 1203));
    EXPECT_EQ(log.TakeErrors().size(), 2u);

    Files::Move(path + ".away", path);
    Settle();
    EXPECT_TRUE(Atlases().GetSprite(kItems, 1203));
}

}  // namespace
}  // namespace tyrsk
