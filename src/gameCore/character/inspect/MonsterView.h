#pragma once

#include "gameCore/data/MonsterData.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;
class MonsterSkillBlock;
class OtherBuffListPanel;

/// Describes a monster. The window's parameter is a MonsterData, or a `const config::MonsterTmpl*` for the kind of
/// monster in general.
class MonsterView : public GameView {
public:
    using MonsterData = tyrsk::MonsterData;

    static void Show(const config::MonsterTmpl& kind);
    static void Show(const MonsterData& monster);

private:
    DECLARED(MonsterView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClosed() override;
    void OnUpdate() override;
    void RefreshBuffs();
    void RefreshGrowth();

    Ref<IconImage> icon;
    Ref<Label> textName, textDesc, textTime;
    Ref<Node> growth;
    Ref<MonsterSkillBlock> skillBlock;
    Ref<OtherBuffListPanel> buffListPanel;

    MonsterData data;
    /// True while the window counts down the time of growth.
    bool refreshTime = false;
};

}  // namespace tyrsk
