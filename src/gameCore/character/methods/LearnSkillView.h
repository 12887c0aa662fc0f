#pragma once

#include <memory>
#include <vector>

#include "gameCore/ui/GameView.h"

namespace tyrsk {

class CustomGridView;
class TabView;
struct BaseRoleSync;

/// The skills that one role of the family may learn now, from the player's library or the guild's.
class LearnSkillView : public GameView {
public:
    enum class LibraryEnum : int32_t { TianDao, Guild };

    /// Lists the skills for a slot of this `immortalType`.
    static void Show(int32_t roleID, int32_t immortalType);
    /// Rebuilds the list if the window is open.
    static void RefreshLearnSKillView();

    LibraryEnum Source() const;
    /// Null when the role has left the family.
    std::shared_ptr<BaseRoleSync> RoleData() const;
    /// Requests to learn the skill, and closes the window. `skillId` is the skill's id without its layer.
    void Learn(int32_t skillId);

private:
    DECLARED(LearnSkillView);

    struct Slot {
        int32_t roleID = 0;
        int32_t immortalType = 0;
    };

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnLibTabChanged();
    void RefreshList();
    std::vector<int32_t> Candidates() const;
    bool CanLearn(const BaseRoleSync& role, int32_t skillId) const;

    Ref<TabView> libTabView, tabView;
    Ref<CustomGridView> itemView;
    Slot slot;
};

}  // namespace tyrsk
