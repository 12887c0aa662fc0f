#pragma once

#include <functional>
#include <string>
#include <vector>

#include "gameCore/data/ActorRankUtil.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

enum class ForceAttrType : int32_t {
    Time = 27,
    ActorCount_All,
    ActorCount_FanRen,
    ActorCount_LianQi,
    ActorCount_ZhuJi,
    ActorCount_JinDan,
    ActorCount_YuanYing,
    ActorCount_HuaShen,
    ActorCount_LianXu,
};

/// A widget that shows one value of the player's family.
class ForceDataAttrEntry : public FloatInfo {
public:
    /// Sets the number of refreshes, one every `updateFrequency` seconds. They start when the widget is shown, and
    /// continue while it is hidden. A negative `count` means forever.
    virtual void SetRefreshCount(int32_t count) { updateCount = count; }
    virtual void InitComponent(int32_t /*id*/) {}
    virtual std::string GetFormatName() const { return "Null"; }
    virtual std::string GetFormatValue() const { return "Null"; }
    virtual void Refresh();
    virtual void UpdateShow() {}

    ForceAttrType attrType{};
    // Optional in the layout.
    Ref<Label> uiAttrName;
    std::vector<Ref<Label>> uiAttrValues;
    Ref<Image> icon;
    int32_t updateCount = 0;
    float updateFrequency = 0.5f;

private:
    void OnEnable() override { RefreshAndWait(); }
    void RefreshAndWait();

    bool waiting = false;
};

/// The age of the player's family, or the number of its members in one realm or in all.
class ForceAttrLabel : public ForceDataAttrEntry {
public:
    using GetActorCountByType = std::function<int32_t(RankType)>;

    /// Sets the function that counts the roles. Without it, the label counts the pets, and the leader if the leader is
    /// not working.
    void SetGetCountCallback(GetActorCountByType callback) { getActorCountCallback = std::move(callback); }

    void InitComponent(int32_t id) override;
    std::string GetFormatName() const override;
    std::string GetFormatValue() const override;
    void UpdateShow() override;
    void OnPointerEnter(const PointerEvent&) override {}

private:
    std::string GetTime() const;
    std::string GetActorCount(RankType rank) const;

    std::string attrName;
    std::string attrValue;
    GetActorCountByType getActorCountCallback;
};

}  // namespace tyrsk
