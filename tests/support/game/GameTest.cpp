#include "support/game/GameTest.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/system/Platform.h"
#include "gameBase/archives/ABConfigPath.h"
#include "gameBase/archives/ABManager.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/GameView.h"
#include "pack/Packer.h"

namespace support {

using namespace tyrsk;

namespace {

void OpenArchives(const std::string& downloadFolder) {
    Resources::AddSharedLayouts();
    ABConfigPath::InitGlobalInstance("windows", "windows", downloadFolder);
    ABManager::InitGlobalInstance(ABConfigPath::Instance(), false);
    ABManager::Instance().TryUseBuiltInManifest();
}

void LoadConfiguration() {
    AppConfig& app = AppConfig::Instance();
    app.ConfigsPath = app.HotFixPath = BuildPath("content/") + pack::kConfigsFolder;
    StringConfig::LoadFromResources();
    ConfigsLoader::Instance().Init(0, {}, {});
    ConfigsLoader::Instance().LoadAllConfigs();
}

std::shared_ptr<const LayoutTemplate> RootLayout(const std::string& name) {
    auto layout = Assets::Find<LayoutTemplate>("ui/" + name);
    if (!layout) throw DriverError("the packed content has no layout ui/" + name);
    return layout;
}

}  // namespace

void FinishLoading(Driver& driver) {
    driver.WaitUntil("the archives have loaded", [] { return ABManager::Instance().IsIdle(); });
    driver.Advance(GameView::kAnimateSeconds + 2 * Driver::kFrame);
}

AppTest::AppTest() {
    Platform& platform = Platform::Instance();
    platform.dataFolder = platform.configFolder = platform.workingFolder = userFolder.Path();
    HotFix::SetHotFixCreator([bridge = Ref(&hotFix)] { return bridge; });
    OpenArchives(userFolder / "ab");
    LoadConfiguration();
    RootLayout("appgui")->Instantiate();
    Step();
}

void AppTest::StartGameUI(const std::string& layoutName) {
    GameUI::CreateInstance(*RootLayout(layoutName));
    Step();
}

Node* AppTest::Show(std::string_view xml, Node* parent) {
    if (!parent && !stage) stage = LayoutTemplate("stage", R"(<Canvas name="Stage" order="100"/>)").Instantiate();
    Node* root = LayoutTemplate("test", xml).Instantiate(parent ? parent : stage.Get());
    Step();
    return root;
}

GameView* AppTest::OpenView(const std::string& name, const Any& param, Target::Where where) {
    Ui().OpenView(name, param);
    FinishLoading();
    if (!Ui().IsViewOpened(name)) Fail(where, "the view " + name + " did not open");
    return Ui().FindView(name);
}

}  // namespace support
