#pragma once

#include "gameCore/ui/tips/TipStream.h"

namespace tyrsk {

class IconImage;

/// Shows short texts that rise from one point, such as gains and losses of currency and items.
class GameFloatingTips : public TipStream {
public:
    void Show(std::string info) { Show(0, std::move(info)); }
    /// `icon` is the id of an item icon, or 0 for none.
    void Show(int icon, std::string info) { Enqueue({icon, std::move(info)}); }

private:
    DECLARED(GameFloatingTips);

    void OnCreate() override { usualOffset = Box::Of(GetNode())->AnchoredPosition(); }
    void OnUpdate() override;

    Vec2 usualOffset{0};
    /// The positions while the chat window, or the catalogue of build mode, covers the usual position.
    Vec2 offsetBesideChat{0}, offsetAboveCatalogue{0};
};

class GameFloatingTip : public StreamedTip {
public:
    GameFloatingTip() : StreamedTip({0, 200}) {}

    void Start(const ShowData& data) override;
    bool Step(float dt) override;

private:
    DECLARED(GameFloatingTip);

    Ref<IconImage> mIcon;
    float showDuration = 3;
    float showTime = 0;
};

}  // namespace tyrsk
