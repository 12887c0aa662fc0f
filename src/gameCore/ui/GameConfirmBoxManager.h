#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace engine {
class LayoutTemplate;
}

namespace tyrsk {

class GameConfirmBox;

/// The parent of the confirmation boxes. While one is open it keeps the pointer from everything behind them.
/// Features reach it through GameUI.
class GameConfirmBoxManager : public TouchIntercept, public ClickHandler {
public:
    /// Fills the box in before it opens; false leaves it as it is.
    using BeforeOpend = std::function<bool(GameConfirmBox*)>;

    void RefreshBoxList();
    /// Ignores letter case and never loads.
    GameConfirmBox* GetConfirmBox(std::string_view cbName) const;
    /// The first box among the children that is a T; never loads.
    template <class T>
    T* GetConfirmBox() const {
        for (const auto& box : boxList) {
            if (T* found = dynamic_cast<T*>(box.Get())) return found;
        }
        return nullptr;
    }
    const std::vector<Ref<GameConfirmBox>>& Boxes() const { return boxList; }

    /// A box that has to be loaded opens in a later frame; of several requests meanwhile the first counts.
    void OpenConfirmBox(const std::string& confirmBoxName, BeforeOpend confirmBoxBeforeOpend = {});
    void CloseAll();
    /// Deactivates the manager when no box is open.
    void TryDeactive();

    bool Covers(Vec2) const override { return IsAnyBoxOpen(); }
    void OnPointerClick(const PointerEvent& event) override;

private:
    void OnCreate() override;
    void OnBoxLoaded(const LayoutTemplate& layout, const BeforeOpend& confirmBoxBeforeOpend);
    bool IsAnyBoxOpen() const;

    std::vector<Ref<GameConfirmBox>> boxList;  // in the order of the children
};

}  // namespace tyrsk
