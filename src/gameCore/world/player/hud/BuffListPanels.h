#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/OtherBuffRegion.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class IconImage;

/// The icon of one buff, which gets darker while the buff's time passes. A click opens the explanation.
class PlayerBuffUIItem : public Component, public ClickHandler {
public:
    /// Null hides the icon.
    void Init(std::shared_ptr<GameBuffData> buff);
    void RefreshUI();
    void RefreshDuration();
    int32_t ShowBuffId() const;

    void OnPointerClick(const PointerEvent& event) override;

private:
    DECLARED(PlayerBuffUIItem);

    Ref<IconImage> itemIcon;
    Ref<Image> cdShow;
    Ref<Label> buffStack;
    std::shared_ptr<GameBuffData> data;
};

/// A row of buff icons: `<BuffIcons component="PlayerBuffListPanel"/>`. If there are more buffs than icons, the last
/// ones are not shown.
class BuffStrip : public Component {
public:
    std::vector<Ref<PlayerBuffUIItem>> buffItems;

protected:
    void Show(const BuffList& buffs);
    void RefreshBuff(int32_t buffID);

private:
    void OnUpdate() override;

    float RefreshBuffTimeWait = 0;
};

/// Shows the buffs of one role, as stored in DataCache.
class PlayerBuffListPanel : public BuffStrip, public BuffRegion::BuffListener {
public:
    void SetRoleId(int32_t id);

    void OnRoleBuffInit(int32_t id) override { OnBuffListUpdated(id); }
    void OnBuffListUpdated(int32_t id) override;
    void OnUpdateBuff(int32_t id, int32_t buffID) override;

private:
    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }
    void RefreshUI();

    int32_t roleId = 0;
};

/// Shows a given list of buffs. It can also listen to OtherBuffRegion.
class OtherBuffListPanel : public BuffStrip, public OtherBuffRegion::OtherBuffListener {
public:
    void SetBuffList(const BuffList& list) { Show(list); }

    void OnOtherBuffListDataInited() override { OnOtherBuffListUpdated(); }
    void OnOtherBuffListUpdated() override;
    void OnOtherBuffChanged(int32_t buffId) override { RefreshBuff(buffId); }
};

}  // namespace tyrsk
