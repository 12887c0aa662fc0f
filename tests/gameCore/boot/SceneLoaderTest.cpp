#include "engine/scene/Scene.h"
#include "engine/ui/Slider.h"
#include "gameBase/archives/ABManager.h"
#include "gameCore/boot/StartUpTest.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/scene/GameSceneLoader.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"
#include "gameProtocal/tyrsk/Scene.h"

namespace {

using namespace support;
using namespace tyrsk;
using sandbox::WebFault;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// At the login scene, with the map "valley" listed but not downloaded.
class SceneLoaderTest : public StartUpTest {
protected:
    SceneLoaderTest() {
        PublishConfig("GAMECFG.json", R"({"enableDownloadABInBackground": false})");
        PublishConfig("ABNONESSENTIAL.txt", "scenes/valley");
        valley = Publish("scenes/valley", "valley", R"(<Scene><Node name="Valley"/></Scene>)", 200 << 20);
        Restart().Launch();
        EXPECT_FALSE(client->RunUpdater());
        client->Click("基础下载");
        EXPECT_TRUE(client->RunUpdater());
        // With a grid of its own, the scene needs no archive of tile-map data.
        Scene::Loaded().Add(&Screen(), [] { Node::Create("Tilemap")->Add<GameTilemapOrthogonal>(); });
    }

    static LoadingView& Screen() { return *AppGUI::Instance()->DefaultLoadingView(); }

    template <class Loader>
    void Load(const std::string& name, Any context = {}) {
        const auto onFinished = [this](Scene& scene, const Any&) { finished.push_back(scene.Name()); };
        Screen().StartLoadingTask(std::make_shared<Loader>(name, onFinished, context));
    }

    void RunToEnd() {
        client->WaitUntil("the loading screen has closed", [] { return !Screen().IsRunning(); });
    }

    std::string valley;
    std::vector<std::string> finished;
};

TEST_F(SceneLoaderTest, DownloadsAMapOnDemandAndKeepsTheInterfaceForTheNext) {
    web.Inject(valley, {WebFault::Stall});
    waitsForHttp = false;
    Load<GameSceneLoader>("valley");
    client->WaitUntil(
        "half is shown", [&] { return client->Get<Slider>("progressBar")->Value() > 0.4f; }, 600);
    EXPECT_TRUE(client->SeesText("正在下载场景资源"));
    web.Heal();
    waitsForHttp = true;
    RunToEnd();
    EXPECT_TRUE(Scene::FindNode("Valley"));
    EXPECT_FALSE(ABManager::Instance().TryGet("scenes/valley"));

    const Ref<GameUI> first = GameUI::Instance();
    Load<GameSceneLoader>("valley");
    RunToEnd();
    EXPECT_TRUE(first);
    EXPECT_THAT(finished, ElementsAre("valley", "valley"));
    EXPECT_THAT(TakeRequestedFiles(), Contains(valley).Times(1));
}

TEST_F(SceneLoaderTest, ReportsAnUnknownMapAndAFailedDownload) {
    Load<GameSceneLoader>("nowhere");
    client->WaitFor("场景资源不存在[scenes/nowhere]");
    Screen().Close();

    web.Inject(valley, {WebFault::Cut});
    Load<GameSceneLoader>("valley");
    client->WaitFor("MessageBoxView");
    EXPECT_THAT(Prompt(), HasSubstr("缺少场景资源[valley]"));
    EXPECT_THAT(finished, IsEmpty());
}

TEST_F(SceneLoaderTest, ReportsAMissingHomeTemplate) {
    Load<GameSceneLoader>("valley", NET_SIS_goto_new_map{.byHomeModel = 250});
    client->WaitFor("MessageBoxView");
    EXPECT_THAT(Prompt(), HasSubstr("250"));
    EXPECT_THAT(finished, IsEmpty());
}

TEST_F(SceneLoaderTest, APlainSceneThatIsMissingLeavesTheOldOne) {
    log.AllowError("nowhere");
    Load<ArchiveSceneLoader>("nowhere");
    RunToEnd();
    EXPECT_THAT(Prompt(), HasSubstr("场景[nowhere]加载失败"));
    EXPECT_EQ(Scene::Current().Name(), "login");

    Load<ArchiveSceneLoader>("login");
    RunToEnd();
    Load<BuildInSceneLoader>("updater");
    RunToEnd();
    EXPECT_THAT(finished, ElementsAre("login", "updater"));
}

}  // namespace
