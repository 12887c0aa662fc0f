#pragma once

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Runs a line of the form "/type arguments":
///
///     /loadscene login        loads a scene that is no map
///     /openui ShopView:2      opens a view, with or without a parameter
///     /gm text                sends the text to the game server
///     /setcfg trade_tax 7     sets a field of GAMECFG
///
/// Lines also come from chat and from item templates, so a scene's or a view's name must be a plain name.
class AppConsole : public Singleton<AppConsole> {
public:
    /// Both outputs are empty when the line is no command.
    static bool TryParseCommand(std::string_view cmdStr, std::string& cmdType, std::string& cmdArgs);

    /// True for a command of a known type, whether or not it could be carried out.
    bool SendCommand(std::string_view cmd);

private:
    void OnSetcfgCommand(std::string_view cmdArgs);
    void ShowMessageInChatView(const std::string& str);
};

}  // namespace tyrsk
