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

/// The parent of all confirmation boxes. While a box is open, nothing behind the boxes receives the pointer. Use it
/// through GameUI.
class GameConfirmBoxManager : public TouchIntercept, public ClickHandler {
public:
    /// Prepares the box before it opens. Returns false to cancel the opening.
    using BeforeOpend = std::function<bool(GameConfirmBox*)>;

    void RefreshBoxList();
    /// Finds a box by name, ignoring case. Never loads one.
    GameConfirmBox* GetConfirmBox(std::string_view cbName) const;
    /// Returns the first box of type T, or null. Never loads one.
    template <class T>
    T* GetConfirmBox() const {
        for (const auto& box : boxList) {
            if (T* found = dynamic_cast<T*>(box.Get())) return found;
        }
        return nullptr;
    }
    const std::vector<Ref<GameConfirmBox>>& Boxes() const { return boxList; }

    /// Opens a box. If it has to be loaded first, it opens in a later frame, and further requests for it until then are
    /// ignored.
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

    std::vector<Ref<GameConfirmBox>> boxList;  // in the order of the child nodes
};

}  // namespace tyrsk
