#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/script/ScriptValue.h"

namespace engine {

class LuaState;

/// A Lua 5.4 state whose scripts can only use what is defined in it: no files, processes, native libraries or bytecode.
/// Using too much memory or looping without end throws a ScriptError, like any other error. See docs/hotfix.md.
class Interpreter {
public:
    Interpreter();

    void Define(std::string_view name, const ScriptValue& value);
    /// Runs source text. If it consists of several joined files, `symbols` has a line "first-line path" for each.
    /// Errors then name the file and the line in it.
    void Run(const std::string& name, std::string_view code, std::string_view symbols = {});
    /// Throws the error that Run would throw for code that cannot be compiled.
    void CheckSyntax(const std::string& name, std::string_view code);
    /// Returns the value at a dotted path that starts at the global variables, or nil.
    ScriptValue Find(std::string_view path) const;
    /// The table of global variables.
    ScriptRef Globals() const;

private:
    std::shared_ptr<LuaState> state;
};

}  // namespace engine
