#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "gameCore/data/ActorAttrType.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace tyrsk {

class StateImage;
struct BaseRoleSync;

/// A widget that shows one attribute of a role.
class ActorDataAttrEntry : public FloatInfo {
public:
    /// Calls UpdateShow `count` times, every `updateFrequency` seconds, even while the widget is hidden. A negative
    /// `count` means forever.
    virtual void SetRefreshCount(int32_t count);
    virtual void InitComponent(const std::shared_ptr<BaseRoleSync>& /*roleInfo*/) {}
    virtual std::string GetFormatName() const { return "Null"; }
    virtual std::string GetFormatValue() const { return "Null"; }
    virtual void Refresh();
    virtual void UpdateShow() {}

    ActorAttrType attrType = ActorAttrType::None;
    // Optional in the layout.
    Ref<Label> uiAttrName;
    std::vector<Ref<Label>> uiAttrValues;
    Ref<StateImage> stateImg;
    Ref<Image> icon;
    int32_t updateCount = 0;
    float updateFrequency = 1;

private:
    void OnEnable() override { RefreshAndWait(); }
    void RefreshAndWait();

    bool waiting = false;
};

/// Shows one attribute on the pages about a role, and explains it while it is pressed. If there is only one value
/// label, an image named "stateimage" beside that label becomes the attribute's bar.
///     <Stat component="ActorAttrLabel" attrType="MaxHP" label="气血" valueBind="uiAttrValues"/>
class ActorAttrLabel : public ActorDataAttrEntry {
public:
    /// Makes all labels of `page` and its descendants show the role.
    static void ShowAll(const Node* page, const std::shared_ptr<BaseRoleSync>& role);

    /// Does nothing when `role` is null.
    void InitComponent(const std::shared_ptr<BaseRoleSync>& role) override;
    std::string GetFormatName() const override;
    std::string GetFormatValue() const override;
    void UpdateShow() override;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    void ShowState();
    void ShowParts();
    void ShowBar();

    std::string attrName;
    std::string attrValue;
    std::shared_ptr<BaseRoleSync> roleInfo;
};

}  // namespace tyrsk
