#pragma once

#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/ui/Redrawable.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"

namespace tyrsk {

/// The content of one tab of "GuildView".
class GuildPage : public Redrawable {
public:
    static constexpr int kQuestionId = 11;

    /// Requests the page's data from the server, each time that its tab is selected.
    virtual void Request() {}
    void Redraw() override {}

    /// Shows a confirmation dialog. GuildView closes the dialog when it closes itself.
    template <class OnOk>
    static void Ask(std::string question, OnOk onOk) {
        AskToConfirm(std::move(question), nullptr, std::move(onOk), kQuestionId);
    }

protected:
    static GuildMgr& Manager() { return GuildMgr::Instance(); }
    static const sGuildDesc& Guild() { return Manager().GetLocalGuild(); }
    /// Returns the player's position in the guild, or -1 while the player's member record has not arrived.
    static int32_t PlayerPosition() {
        const auto* member = Manager().GetLocalMember();
        return member ? member->eGuildPos : -1;
    }
    static bool IsLeaderOrDeputy() {
        return PlayerPosition() == Constants::EGMP_BangZhu || PlayerPosition() == Constants::EGMP_FuBangZhu;
    }
};

}  // namespace tyrsk
