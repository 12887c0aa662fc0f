#pragma once

#include <chrono>
#include <cstddef>
#include <functional>
#include <memory>
#include <set>
#include <string>

#include "engine/script/ScriptValue.h"
#include "engine/script/SourceMap.h"

struct lua_State;
struct lua_Debug;

namespace engine {

class LuaState;

struct ScriptRef::Slot {
    ~Slot();

    std::weak_ptr<LuaState> state;
    int index = 0;  // in Lua's registry
    const void* identity = nullptr;
};

/// The implementation of Interpreter: enforces its limits, and passes values and errors between Lua and C++.
class LuaState : public std::enable_shared_from_this<LuaState> {
public:
    LuaState();
    ~LuaState();
    LuaState(const LuaState&) = delete;
    LuaState& operator=(const LuaState&) = delete;

    /// Calls `body` with an empty Lua stack, and converts a Lua error to a ScriptError. Code outside this class must
    /// use Lua's stack only in such a `body`.
    void Protect(const std::function<void(lua_State*)>& body);
    void Push(const ScriptValue& value);
    ScriptValue Read(int index);
    void Release(int registryIndex);
    /// Logs a warning, unless it has already been logged. Translates the places in it.
    void WarnOnce(const std::string& warning);

    SourceMap sources;

private:
    using Clock = std::chrono::steady_clock;
    class ClientCall;

    static LuaState& Of(lua_State* lua);
    static void* Allocate(void* self, void* block, size_t oldSize, size_t newSize);
    static void CountSteps(lua_State* lua, lua_Debug*);
    template <ScriptValue (*kOperation)(const HostObject&, ScriptArgs)>
    static int Metamethod(lua_State* lua);
    void DeclareHostObjects();

    size_t bytes = 0;
    int depth = 0;
    // Since the outermost call began:
    int stepBatches = 0;
    Clock::duration clientTime{};      // the time that the script has spent in functions of the client
    Clock::time_point countedUntil{};  // the end of the last call that is included in `clientTime`

    std::set<std::string> warnings;  // those that have been logged
    lua_State* lua;
};

}  // namespace engine
