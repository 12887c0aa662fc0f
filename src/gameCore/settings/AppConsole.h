#pragma once

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Runs a line of the form "/type arguments":
///
///     /loadscene login        loads a scene that is not a map
///     /openui ShopView:2      opens a view, with or without a parameter
///     /gm text                sends the text to the game server
///     /setcfg trade_tax 7     sets a field of GAMECFG
///
/// Lines also come from the chat and from item templates, so the name of a scene or a view must be a plain word.
class AppConsole : public Singleton<AppConsole> {
public:
    /// Returns false, with both outputs empty, when the line is not a command.
    static bool TryParseCommand(std::string_view cmdStr, std::string& cmdType, std::string& cmdArgs);

    /// Returns true for a command of a known type, even if the command fails.
    bool SendCommand(std::string_view cmd);

private:
    void OnSetcfgCommand(std::string_view cmdArgs);
    void ShowMessageInChatView(const std::string& str);
};

}  // namespace tyrsk
