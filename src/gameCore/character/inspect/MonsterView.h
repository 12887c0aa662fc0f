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

/// Describes a monster. Opens with a MonsterData, or with a `const config::MonsterTmpl*` for the kind as such.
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
    /// While the time of growth is being counted down.
    bool refreshTime = false;
};

}  // namespace tyrsk
