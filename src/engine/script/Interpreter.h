#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/script/ScriptValue.h"

namespace engine {

class LuaState;

/// A Lua 5.4 state that reaches nothing but what is defined in it: no files, processes, libraries or bytecode. Using
/// up its memory or looping without end is a ScriptError like any other. See docs/hotfix.md.
class Interpreter {
public:
    Interpreter();

    void Define(std::string_view name, const ScriptValue& value);
    /// Runs source text. Where that is several files joined, `symbols` has "first-line path" for each, and errors then
    /// name the file and its own line.
    void Run(const std::string& name, std::string_view code, std::string_view symbols = {});
    /// The value at a dotted path from the globals, or nil.
    ScriptValue Find(std::string_view path) const;
    /// Its globals.
    ScriptRef Globals() const;

private:
    std::shared_ptr<LuaState> state_;
};

}  // namespace engine
