#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "engine/scene/Node.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/items/HeldItem.h"

namespace config {
struct ItemTmpl;
}

namespace engine {
class Box;
class BoxGroup;
class Label;
class ScrollView;
}  // namespace engine

namespace tyrsk {

class IconImage;
class IEquipSuitContent;
class StateImage;
struct tagEquipSpec;
struct tagEquipViewInfo;
struct tagItem;

/// The base of GameItemPopupBox and GameItemCompareBox: a panel that describes an item, with a menu of actions. It
/// closes shortly after a press elsewhere on the interface. It does not open for a null or empty slot, or for a null
/// template.
class ItemTooltipBox : public Component, public DataPool::RoleNameListener {
public:
    using Slot = std::shared_ptr<GameItemGrid>;

    /// Where the panel opens. Without a pivot, it opens towards the middle of the screen.
    struct Placement {
        /// Beside the box `src`.
        Placement(const Box* src);
        /// At a screen point.
        Placement(Vec2 sp);
        Placement(Vec2 sp, Vec2 pivot) : sp(sp), pivot(pivot) {}

        Vec2 sp, pivot;
    };

    /// `menuFlags` are the subclass's `kMenuFlag` constants. The menu's actions apply to `context`, which is usually
    /// the same slot. Without `suitContent`, the tooltip counts the pieces of a suit that the player or the fighting
    /// pet wears.
    void ShowItem(const Slot& slot, IEquipSuitContent* suitContent, const Placement& where, int32_t menuFlags = 0,
                  const Any& context = {});
    void ShowItem(const tagEquipViewInfo& data, IEquipSuitContent* suitContent, const Placement& where);
    void ShowItem(const tagItem* item, const tagEquipSpec* equipSpec, const config::ItemTmpl* tmpl,
                  IEquipSuitContent* suitContent, std::optional<std::string_view> cornerInfo, const Placement& where);
    void ShowItem(const config::ItemTmpl* tmpl, std::string_view cornerInfo, const Placement& where);
    void ShowItem(const config::ItemTmpl* tmpl, const Placement& where) { ShowItem(tmpl, "", where); }

    void Hide();
    void DelayHide(float delayTime) { hideDelayTime = delayTime; }
    void CancelDelayHide() { hideDelayTime = kNoHide; }
    /// Whether a press at this screen point hides the box.
    bool IsPointerClose(Vec2 screenPoint) const;
    void SetupPopupPanelBounds();

    /// Sets up the menu's buttons. They stay invisible until they accept presses.
    void InitMenusShow(int32_t flag, const Any& context);
    void RefreshMenuPanel();
    void ClearMenusInfo();
    void OnMenuClicked(int32_t menuIndex);

protected:
    void OnCreate() override { DataPool::Instance().AddRoleNameListener(this); }
    /// In the order of the tooltip's buttons.
    enum class Action {
        PutToWare,
        PutToBag,
        Use,
        Equip,
        Unequip,
        Display,
        Sell,
        Shelf,
        Decompose,
        Gem,
        Split,
        Drop,
        Learn,
        SetFaBao,
    };

    virtual std::optional<Action> ActionOf(int32_t menuIndex) const = 0;
    virtual std::string Introduction(const config::ItemTmpl& tmpl) const = 0;
    /// How far to shift the panel to the left, in multiples of its width.
    virtual float Shift() const { return 0; }

    void FillWithText(std::string_view title, std::string_view text);
    void Show(const Placement& where, int32_t menuFlags = 0, const Any& context = {});

    /// The slot of the last shown item; null when that item came without one.
    Slot itemGrid;
    int32_t menuShowFlag = 0;

private:
    DECLARED(ItemTooltipBox);
    static constexpr float kNoHide = -1;

    void OnUpdate() override;
    void OnRoleNameUpdated(int32_t roleId, const std::string& nameStr) override;
    bool WasPressedElsewhere() const;
    void Run(Action action, const Slot& slot);
    BoxGroup& MenuLook() const;

    // Defined in ItemTooltipBoxContent.cpp
    void InitByData(const config::ItemTmpl& tmpl, const tagItem* item, const tagEquipSpec* equipSpec,
                    std::optional<std::string_view> cornerInfo, IEquipSuitContent* suitContent);
    void InitBaseInfo(const config::ItemTmpl& tmpl, std::string_view propDesc, std::string_view cornerInfo,
                      int32_t strengthenLevel, int32_t score);
    void InitItemDurabilityInfo(const config::ItemTmpl& tmpl, int32_t useTimes, int32_t maxDurability);
    void InitEquipJobInfo(const config::ItemTmpl& tmpl);
    void InitItemSourcePlayerInfo(int32_t createPlayerId);
    void ClearInstanceLines();

    Ref<Box> popupPanel;
    Ref<ScrollView> itemPropScrollRect;
    Ref<Label> itemName, itemPropDesc;
    // Optional
    Ref<Label> itemScore, cornerText, itemLevel, itemSprite, itemDurabilityDesc, itemSrcPlayerDesc, itemSrcJobDesc,
        itemIntroduction;
    Ref<IconImage> itemIcon;
    Ref<StateImage> itemCategoryShow;
    /// The parent of the menu's buttons.
    Ref<Box> menuPanel;
    /// Hidden for a plain text.
    std::vector<Ref<Node>> itemOnly;
    /// Visible only for an item that needs spirit.
    Ref<Node> spiritRow;
    float minHeight = 130;
    float maxHeight = 560;

    std::optional<Color> titleColor;  // the layout's colour, for plain texts
    float boxNeedHeight = 0;
    float boxRealHeight = 0;
    int32_t itemSrcPlayerId = 0;
    Any menuContext;
    HeldItem menuItem;
    float hideDelayTime = kNoHide;
    int64_t shownFrame = -1;
};

}  // namespace tyrsk
