#include "Victim.h"

#include <filesystem>
#include <regex>

#include "engine/scene/Node.h"
#include "engine/system/Files.h"
#include "gameBase/net/NetEventListener.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/shell/GameSceneManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "sandbox/world/Role.h"
#include "support/game/GameTest.h"
#include "support/game/RoleSteps.h"

namespace fuzz {

using namespace tyrsk;

namespace {

constexpr int kInputsInLife = 600, kInputsOnFirstMap = 540;
constexpr int kMostInputsOffMap = 40;
constexpr int32_t kWilds = 1002;

/// Listens ahead of the dispatcher, and takes nothing.
class Tap : public NetEventListener {
public:
    bool OnNetDisconnected(NetClient::ErrorCode) override { return false; }
    bool OnNetRecived(Packet& packet) override {
        values->Learn(packet);
        return false;
    }

    HostileValues* values = nullptr;
};

/// Those that are a file of their own, and those that are pre-placed.
std::vector<std::string> WindowNames() {
    const std::regex window(R"re(^<Window |<Window name="(\w+)")re");
    std::set<std::string> names;
    for (const auto& file : std::filesystem::recursive_directory_iterator(support::SourcePath("content/layouts"))) {
        if (!file.is_regular_file()) continue;
        std::istringstream lines(Files::ReadAllText(file.path()));
        std::smatch match;
        for (std::string line; std::getline(lines, line);) {
            if (!std::regex_search(line, match, window)) continue;
            names.insert(match[1].matched ? match[1].str() : file.path().stem().string());
        }
    }
    return {names.begin(), names.end()};
}

}  // namespace

Victim& Victim::Current() {
    static Victim* victim = nullptr;
    if (!victim || victim->IsSpent()) {
        delete victim;
        victim = new Victim;
    }
    return *victim;
}

Victim::Victim() : windows(WindowNames()) {
    servers.server.recording = false;
    GameSceneManager::Instance();
    Node* ear = Node::Create("tap");
    ear->KeepAcrossScenes();
    ear->Add<Tap>()->values = &values;

    support::LeaderOf(servers).mapId = kWilds;
    support::LeaderOf(servers).position = {15, 11.5f};
    support::EnterGame(player);
    player.Advance(3);
    SuggestTableIds();
    for (size_t i = 0; i < windows.size(); ++i) OpenWindow(i);
    support::FinishLoading(player);
}

void Victim::SuggestTableIds() {
    const auto suggest = [this](const auto& table, std::initializer_list<const char*> fragments) {
        for (const auto& record : table) {
            for (const char* fragment : fragments) values.Suggest(fragment, record.id);
        }
    };
    suggest(config::BuffTmpl::configs(), {"Buff"});
    suggest(config::ItemTmpl::configs(), {"data_id", "TypeI"});
    suggest(config::MonsterTmpl::configs(), {"data_id"});
    suggest(config::QuestTmpl::configs(), {"uest"});
    suggest(config::SceneTmpl::configs(), {"MapI"});
    suggest(config::SkillTmpl::configs(), {"Skill", "dwMisc", "dwParam"});
    const sandbox::Role& leader = support::LeaderOf(servers);
    for (const char* fragment : {"role_id", "RoleI", "HeroI", "PetI"}) {
        for (const int32_t id : {leader.Id(), leader.disciples.front()->Id()}) values.Suggest(fragment, id);
    }
}

bool Victim::IsSpent() {
    inputsOffMap = GameScene::CurrentPlayer() ? 0 : inputsOffMap + 1;
    return ++inputs > kInputsInLife || inputsOffMap > kMostInputsOffMap;
}

void Victim::Receive(ConstDataObjectRef message) {
    if (message.type == &TypeOf<NET_SIS_goto_new_map>() && inputs < kInputsOnFirstMap) return;
    GameSceneManager::Instance().OnNetRecived(*Packet::Creat(message));
}

void Victim::OpenWindow(size_t number) {
    if (const auto ui = GameUI::Instance()) ui->OpenView(windows[number % windows.size()]);
}

}  // namespace fuzz
